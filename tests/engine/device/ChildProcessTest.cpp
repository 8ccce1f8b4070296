#include "engine/device/ChildProcess.h"
#include "tests/engine/Failure.h"
#include <gtest/gtest.h>
#include <optional>
#include <unistd.h>

TEST(ChildProcessTest, GetsItsFilesInOrderAndEndsWithItsOwner) {
    int first[2], second[2];
    ASSERT_EQ(::pipe(first), 0);
    ASSERT_EQ(::pipe(second), 0);
    const auto read = [](int file) {
        std::string text(16, '\0');
        text.resize(static_cast<size_t>(::read(file, text.data(), text.size())));
        return text;
    };
    std::optional<ChildProcess> child(std::in_place, "/bin/sh",
                                      std::vector<std::string>{"-c", "echo here >&4; cat; echo gone >&3"},
                                      std::vector{second[1], first[1]});
    EXPECT_EQ(read(first[0]), "here\n");
    child.reset();
    EXPECT_EQ(read(second[0]), "gone\n");
    for (const int file : {first[0], first[1], second[0], second[1]}) ::close(file);
    EXPECT_NE(Failure([] { ChildProcess("/no/such/program", {}); }), "none");
}
