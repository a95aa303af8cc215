/*
 * Reads the version name and build number from a settings file in the project's format and writes
 * new ones in their place. The test compares the whole file, so lines that do not belong to the
 * version must stay as they are.
 */
#include "editor/pages/ProjectVersion.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "tests/engine/data/TemporaryFolder.h"

TEST(ProjectVersion, ChangesItsLinesOnly) {
  TemporaryFolder folder;
  const std::string file = folder.Path() + "/Settings";
  const auto write = [&](const std::string& lineAfterNumber) {
    engine::Files::Write(file, "name: Garden\n  bundleVersion: 1.0  \n  buildNumber:\n" + lineAfterNumber +
                                   "\n  AndroidBundleVersionCode: 44\nlast: 1\n");
  };
  write("    iOS: 0");
  // The blanks after 1.0 are not part of the name.
  EXPECT_EQ(ProjectVersion::Read(file), (ProjectVersion{"1.0", 44}));
  EXPECT_TRUE((ProjectVersion{"1.2.3", 45}.Write(file)));
  // The line below buildNumber takes the version name, while the Android code takes the number.
  EXPECT_EQ(engine::Files::Read(file),
            "name: Garden\n  bundleVersion: 1.2.3\n  buildNumber:\n    iOS: 1.2.3\n  AndroidBundleVersionCode: "
            "45\nlast: 1\n");

  // Without an iOS line, one value has no place to go. Write then returns false and changes
  // nothing, not even the lines it could find.
  write("    other: 0");
  const auto before = engine::Files::Read(file);
  EXPECT_FALSE((ProjectVersion{"1.2.3", 45}.Write(file)));
  EXPECT_EQ(engine::Files::Read(file), before);
  write("    iOS: 0");
  // A name with a quote, semicolon or blank is refused.
  EXPECT_FALSE((ProjectVersion{"1.0\"; x", 45}.Write(file)));
  EXPECT_FALSE(ProjectVersion::Read(folder.Path() + "/none"));

  EXPECT_TRUE(ProjectVersion::Read());  // the project's own
}
