/*
 * Runs tools/prepare.sh in a tiny project and checks that its builds come out right after crashes,
 * odd clocks, full disks and leftovers of other programs. The fixture sets up the project, and Run
 * sources the script in a new bash, carries out commands there and says whether they succeeded.
 * Output goes to the file "said" in the project, which the next Run overwrites, so it has to be
 * read in between. What one Run leaves on disk the next one finds, and most tests are built on
 * that.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "NoLocks.h"
#include "Places.h"
#include "TempFolder.h"
#include "base/File.h"

namespace {

// What ./play and ./test build with, in a project that only copies a file.
struct PrepareTest : testing::Test {
    PrepareTest() {
        std::filesystem::create_directory(project.path / "tools");
        std::filesystem::copy(SourceDir() + "/tools/prepare.sh", project.path / "tools");
        WriteFile(project.path / "packages.txt", "zlib1g-dev\n");
        WriteFile(project.path / "CMakePresets.json", R"({"version": 6,
            "configurePresets": [{"name": "release", "generator": "Ninja", "binaryDir": "${sourceDir}/build/release"}],
            "buildPresets": [{"name": "release", "configurePreset": "release"}]})");
        // NONE asks for no compiler, so configuring is quick. One command copies source to copy,
        // and comparing the two shows whether a build did its work.
        WriteFile(project.path / "CMakeLists.txt", R"(cmake_minimum_required(VERSION 3.25)
            project(copying NONE)
            add_custom_command(OUTPUT copy COMMAND cp ${CMAKE_SOURCE_DIR}/source copy DEPENDS source)
            add_custom_target(content DEPENDS copy))");
    }
    bool Run(const std::string& commands, const char* outputs = ">said 2>&1",
             int (*system)(const char*) = std::system) {
        // The commands stand within single quotes, so they must use double ones themselves. With
        // -e the first command that fails ends the line, so true means that the whole chain went
        // through. The time limit turns a build that hangs into a failure.
        const std::string line =
            fmt::format("cd {} && timeout 60 bash -euo pipefail -c 'source tools/prepare.sh; {}' {}",
                        project.path.string(), commands, outputs);
        return system(line.c_str()) == 0;
    }
    TempFolder project;
};

TEST_F(PrepareTest, BuildsWhateverCrashesClocksAndFullDisksHaveLeft) {
    // Times alone can't show most of these harms. The emptied copy gets its old time back, so it
    // looks up to date. Sources five hours ahead stay newer than whatever is built now, so they
    // would be built again at each start. A copy and a log entry from the future make the changed
    // source look old. The link to /dev/full makes each write to the log fail.
    const std::pair<const char*, const char*> harms[] = {
        {"emptied by a power cut",
         "touch -r build/release/copy time; >build/release/copy; touch -r time build/release/copy"},
        {"without what ninja reads", ">build/release/build.ninja"},
        {"with sources from further east", "echo second >source; touch -d \"5 hours\" *"},
        {"built while the clock was ahead",
         "echo second >source; touch -d \"5 hours\" build/release/copy;"
         "sed -Ei \"s/\\t[0-9]{19}\\t/\\t9000000000000000000\\t/\" build/release/.ninja_log"},
        {"on a full disk", "echo second >source; ln -sf /dev/full build/last.log"}};
    for (auto& [state, harm] : harms) {
        // Clears the build and dates everything at the top anew, so one harm doesn't reach into
        // the next.
        ASSERT_TRUE(Run(std::string("rm -rf build/*; echo first >source; touch *; build content;") + harm)) << state;
        EXPECT_TRUE(Run("build content; cmp source build/release/copy"))
            << state << ": " << ReadFile(project.path / "said");
        // The first build has to mend the harm for good: a second one may not fall back to a whole
        // build.
        EXPECT_TRUE(Run("build content") && ReadFile(project.path / "said").find("whole build") == std::string::npos)
            << "and again at each start: " << state;
    }
}

TEST_F(PrepareTest, BuildsOnWhateverEditorsAndInterruptedBuildsHaveLeft) {
    ASSERT_TRUE(Run("echo first >source; build content"));
    // These pile up, as nothing is cleared between them, and none is reason enough for a whole
    // build.
    const std::pair<const char*, const char*> traces[] = {
        {"an editor's questions to CMake",
         "mkdir -p build/release/.cmake/api/v1/query; >build/release/.cmake/api/v1/query/codemodel-v2"},
        {"what ar was writing", ">build/release/stkNbV8P"},
        {"what a compiler was writing", ">build/release/some.cpp.o"},
        {"what CMake was writing", ">build/release/compile_commands.json.tmpa8282"},
        {"ninja's diary of a start with a clock that was ahead", "touch -d \"5 hours\" build/release/.ninja_log"},
        {"an editor's link to what has gone", "ln -s dev/compile_commands.json build"}};
    for (auto& [trace, leave] : traces) {
        ASSERT_TRUE(Run(leave)) << trace;
        EXPECT_TRUE(Run("build content") && ReadFile(project.path / "said").find("whole build") == std::string::npos)
            << trace << ": " << ReadFile(project.path / "said");
    }
    // Emptying the copy brings about the whole build here. The query is the one left by the first
    // of the traces, and it has to outlive that build.
    EXPECT_TRUE(Run(">build/release/copy; build content; [ -e build/release/.cmake/api/v1/query/codemodel-v2 ]"))
        << "what an editor asks is answered by a whole build, too";
}

TEST_F(PrepareTest, BuildsWhereTheDiskHasNoLocks) {
    // Here flock fails with ENOLCK. That mustn't be taken for a lock that somebody else holds, or
    // the build would wait for nobody.
    EXPECT_TRUE(Run("echo first >source; build content", ">said 2>&1", SystemWithoutLocks));
    EXPECT_EQ(ReadFile(project.path / "said").find("Waiting"), std::string::npos);
}

TEST_F(PrepareTest, GoesOnOnceAllIsInstalledWhateverElseFails) {
    // Shell functions go before programs of the same name, so nothing is really installed and id
    // claims to be root. This apt fails each time with 100, but on anything except update it notes
    // the package with $state first. So only what dpkg-query then says can tell success from
    // failure: "installed" is enough, "half-configured" isn't.
    const std::string system =
        "id() { echo 0; }; dpkg-query() { cat installed; }; >installed;"
        "apt() { [ $1 = update ] || echo \"$state zlib1g-dev\" >installed; return 100; };";
    EXPECT_TRUE(Run(system + "state=installed; install_packages")) << ReadFile(project.path / "said");
    EXPECT_FALSE(Run(system + "state=half-configured; install_packages"));
}

TEST_F(PrepareTest, SaysAtOnceThatTheDiskRunsNoPrograms) {
    // Leaves its single quote open for the two commands below to close. The mount lives in a
    // namespace of its own and goes when the shell ends.
    const std::string disk = "unshare --map-root-user --mount sh -c 'mount -t tmpfs -o noexec none /mnt";
    if (std::system((disk + "' 2>/dev/null").c_str()) != 0) GTEST_SKIP() << "nothing can be mounted here";
    // Bash only reads the script, so it starts even where nothing may be executed. The file "said"
    // is opened by the outer shell, outside the mount, and is still there afterwards.
    const std::string place = project.path.string(),
                      start =
                          disk + " && cp -r " + place + "/* /mnt && bash /mnt/tools/prepare.sh' 2>" + place + "/said";
    EXPECT_NE(std::system(start.c_str()), 0);
    EXPECT_NE(ReadFile(project.path / "said").find("runs no programs"), std::string::npos);
}

TEST_F(PrepareTest, GivesOutputsToWhatIsStartedWithoutThem) {
    // Both outputs are closed before bash starts, so the script has to open something in their
    // place while it is sourced.
    EXPECT_TRUE(Run("[ -e /dev/fd/1 ] && [ -e /dev/fd/2 ]", ">&- 2>&-"));
}

}  // namespace
