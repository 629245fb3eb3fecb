import type { ColorMode } from 'component-kit/timers/TimerProps';

const lightMode = {
  titleBar_background: '#ffffff',
  mainTabBar_divider: '#E5E5E5',
  login_header_background: '#0095B2',
  service_times_background: '#fff',
  service_times_top_background: '#F2F2F2',
  service_times_text: '#000000',
  circular_progress_panel_background: '#FFFFFF',
  circular_progress_blocks_title: '#5F5F5F',
  circular_progress_info_text: '#000000',
  circular_progress_tint_bottom_default: '#0095B2',
  circular_progress_tint_bottom_warning: '#FFB733',
  circular_progress_tint_bottom_alarm: '#DB1E46',
  circular_progress_tint_top_warning: '#FFB733',
  circular_progress_tint_top_alarm: '#DB1E46',
  circular_progress_background_bottom: '#D8D8D8',
  activities_page_background: '#E5E5E5',
  activity_title_text: '#000000',
};

const darkMode = {
  titleBar_background: '#252525',
  mainTabBar_divider: '#333333',
  login_header_background: '#0095B2',
  service_times_background: '#121212',
  service_times_top_background: '#121212',
  service_times_text: '#F2F2F2',
  circular_progress_panel_background: '#252525',
  circular_progress_blocks_title: '#F2F2F2',
  circular_progress_info_text: '#F2F2F2',
  circular_progress_tint_bottom_default: '#0095B2',
  circular_progress_tint_bottom_warning: '#FFB733',
  circular_progress_tint_bottom_alarm: '#DB1E46',
  circular_progress_tint_top_warning: '#FFB733',
  circular_progress_tint_top_alarm: '#DB1E46',
  circular_progress_background_bottom: '#5F5F5F',
  activities_page_background: '#121212',
  activity_title_text: '#F2F2F2',
};

/** The app's own colours beside the kit's theme. The first word of a name is the area of the screen. */
export const appColors: Record<ColorMode, typeof lightMode> = { lightMode, darkMode };
