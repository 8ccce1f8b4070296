#include "engine/device/Files.h"
#include "tests/engine/Scratch.h"
#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

TEST(Files, AKilledProgramLeavesTheOldFileOrTheNewOne) {
    const Scratch scratch;
    const std::string path = scratch / "records/save";
    const std::string contents[] = {std::string(300'000, 'a'), std::string(500'000, 'b')};
    const auto isWhole = [&] {
        const std::optional<std::string> found = Files::Read(path);
        return found == contents[0] || found == contents[1];
    };
    Files::Write(path, contents[0]);
    for (int round = 0; round < 20; ++round) {
        const pid_t writer = ::fork();
        ASSERT_GE(writer, 0);
        if (writer == 0)
            for (int i = 0;; ++i) Files::Write(path, contents[i % 2]);
        for (int look = 0; look < round; ++look) EXPECT_TRUE(isWhole()); // each round ends it a little later
        ::kill(writer, SIGKILL);
        ::waitpid(writer, nullptr, 0);
        ASSERT_TRUE(isWhole()) << "round " << round;
    }
    Files::Write(path, "the next start writes on");
    EXPECT_EQ(Files::Read(path), "the next start writes on");
    EXPECT_EQ(Files::List(scratch / "records"), std::vector<std::string>{"save"});
}

TEST(Files, WritersOfOneFileDoNotMeet) {
    const Scratch scratch;
    Files::Write(scratch / "bundle", "old");
    {
        FileWriter given(scratch / "bundle"), up(scratch / "bundle");
        given.Write("the new one");
        up.Write("half of the n");
        EXPECT_EQ(Files::Read(scratch / "bundle"), "old");
        given.Finish();
    }
    EXPECT_EQ(Files::Read(scratch / "bundle"), "the new one");
    EXPECT_EQ(Files::List(scratch / ""), std::vector<std::string>{"bundle"});
}

TEST(Files, FoldersAndWhatIsMissing) {
    const Scratch scratch;
    FileAppender log(scratch / "logs/deep/run.txt");
    log.Write("一\n");
    log.Write("two\n");
    EXPECT_EQ(Files::Read(scratch / "logs/deep/run.txt"), "一\ntwo\n");
    Files::Write(scratch / "logs/a.txt", "");
    EXPECT_EQ(Files::List(scratch / "logs"), std::vector<std::string>{"a.txt"});
    EXPECT_EQ(Files::ListAll(scratch / "logs/"), (std::vector<std::string>{"a.txt", "deep/run.txt"}));

    EXPECT_EQ(Files::Read(scratch / "none"), std::nullopt);
    EXPECT_EQ(Files::List(scratch / "none"), std::vector<std::string>{});
    EXPECT_THROW(Files::Read(scratch / "logs"), std::runtime_error);
    EXPECT_THROW(Files::Write(scratch / "logs", "a folder stands here"), std::runtime_error);
    EXPECT_TRUE(Files::Delete(scratch / "logs"));
    EXPECT_FALSE(Files::Delete(scratch / "logs"));
}
