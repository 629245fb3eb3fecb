Pod::Spec.new do |s|
  s.name = 'BackupExclusion'
  s.version = '1.0.0'
  s.summary = 'Keeps the data of the app out of backups'
  s.license = 'UNLICENSED'
  s.author = 'Corvanta'
  s.homepage = 'https://corvanta.example'
  s.source = { path: '.' }
  s.platforms = { :ios => '16.4' }
  s.static_framework = true
  s.dependency 'ExpoModulesCore'
  s.source_files = '*.swift'
end
