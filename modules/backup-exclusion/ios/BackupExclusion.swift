import ExpoModulesCore

/// Keeps the app's data out of backups. On another phone, the restored app would be signed in as the same driver, and
/// send all waiting reports a second time.
public class BackupExclusion: ExpoAppDelegateSubscriber {
  public func application(
    _ application: UIApplication,
    didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]? = nil
  ) -> Bool {
    let files = FileManager.default
    for directory in [FileManager.SearchPathDirectory.documentDirectory, .applicationSupportDirectory] {
      guard let folder = files.urls(for: directory, in: .userDomainMask).first else { continue }
      // Databases and media have their own folders. The flag of a folder applies to its whole content.
      let inside = (try? files.contentsOfDirectory(at: folder, includingPropertiesForKeys: nil)) ?? []
      for var place in [folder] + inside {
        var values = URLResourceValues()
        values.isExcludedFromBackup = true
        try? place.setResourceValues(values)
      }
    }
    return true
  }
}
