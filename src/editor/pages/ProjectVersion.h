#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>

// What the next build calls itself: its name for people, and the number by which stores compare it. Both stand in the
// project's settings.
struct ProjectVersion {
  std::string bundleVersion;
  int versionCode = 0;

  static std::string File();
  // Nothing when the file does not tell.
  static std::optional<ProjectVersion> Read(const std::string& file = File());
  // All other lines stay. False when one of those that tell the version is missing: the file is then as it was.
  bool Write(const std::string& file = File()) const;

  friend bool operator==(const ProjectVersion&, const ProjectVersion&) = default;
};
BOOST_DESCRIBE_STRUCT(ProjectVersion, (), (bundleVersion, versionCode))
