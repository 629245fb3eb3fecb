export const privacyPolicyText = `This app works with data about you, so that you and your company can plan and record your work:

• your name, your e-mail address and your driver number
• the vehicle that you drive and your position while you work
• your activities, driving times and rest times
• what you enter during your work: answers, pictures, documents and signatures
• your messages to your company and to your colleagues

The data goes to your company’s transport system. Your company decides who sees it and how long it is kept. \
Log files for finding faults stay on this device until you or your company send them.

Ask your company if you want to see your data, or want it corrected or deleted.`;
