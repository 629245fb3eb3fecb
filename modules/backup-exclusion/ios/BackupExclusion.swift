import ExpoModulesCore

/// What the app keeps belongs to this phone: a copy on another one would be signed in as its driver, and send the
/// reports that were waiting a second time.
public class BackupExclusion: ExpoAppDelegateSubscriber {
  public func application(
    _ application: UIApplication,
    didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]? = nil
  ) -> Bool {
    let files = FileManager.default
    for directory in [FileManager.SearchPathDirectory.documentDirectory, .applicationSupportDirectory] {
      guard let folder = files.urls(for: directory, in: .userDomainMask).first else { continue }
      // Databases and media lie in folders of their own. The mark holds for all that a folder has in it.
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
