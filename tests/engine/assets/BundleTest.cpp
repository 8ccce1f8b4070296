#include "engine/assets/BundleManifest.h"
#include "engine/assets/BundleSource.h"
#include "engine/device/Files.h"
#include "tests/engine/Scratch.h"
#include <gtest/gtest.h>

namespace {
const std::string Long(5000, 'x');
const std::string Sound = Bundle::Pack({{"art/Kit.png", "\x89PNG"}, {"art/Kit.sheet.json", Long}, {"empty", ""}});

std::string Failure(const std::string& bytes) {
    try {
        const Bundle bundle(bytes);
        for (const std::string& path : bundle.Paths()) bundle.Read(path);
        return "";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

std::string Change(size_t at, char to, std::string bytes = Sound) {
    bytes[at] = to;
    return bytes;
}
}

TEST(Bundle, GivesBackWhatWasPacked) {
    const Bundle bundle(Sound);
    EXPECT_LT(bundle.MemorySize(), 200u);
    EXPECT_EQ(bundle.Paths(), (std::vector<std::string>{"art/Kit.png", "art/Kit.sheet.json", "empty"}));
    EXPECT_EQ(bundle.Read("art/Kit.png"), "\x89PNG");
    EXPECT_EQ(bundle.Read("art/Kit.sheet.json"), Long);
    EXPECT_EQ(bundle.Read("empty"), "");
    EXPECT_EQ(bundle.Read("art/kit.png"), std::nullopt);
}

TEST(Bundle, RefusesWhateverIsWrong) {
    for (size_t length = 0; length < Sound.size(); ++length)
        ASSERT_NE(Failure(Sound.substr(0, length)), "") << "cut off after " << length;

    const size_t firstSize = 4 + 4 + 4 + 2 + std::string_view("art/Kit.png").size(), data = Sound.find('\x89');
    for (const auto& [bytes, problem] : std::initializer_list<std::pair<std::string, std::string>>{
             {Sound, ""},
             {"<html>not found</html>", "this is no bundle"},
             {Change(4, 9), "this bundle has the unknown format 9"},
             {Change(firstSize, 3), "the bundle lies about the size of art/Kit.png"},
             {Change(firstSize + 3, 9), "the bundle lies about the size of art/Kit.png"},
             {Change(data + 10, 9), "art/Kit.sheet.json is broken in its bundle"},
             {Sound + "x", "the bundle goes on after its end"},
             {Bundle::Pack({{"a", "1"}, {"a", "2"}}), "the bundle holds two files of one name"},
             {Bundle::Pack({{"../a", ""}}), "no bundle may hold \"../a\""}})
        EXPECT_EQ(Failure(bytes), problem);
}

TEST(Bundle, PathsStayInsideTheirFolder) {
    for (const std::string_view good : {"a", "art/Kit.png", "帮助.txt", "..a/b..", "a b"})
        EXPECT_TRUE(Files::StaysInside(good)) << good;
    for (const std::string_view bad : {"", "/", "/a", "a/", "a//b", ".", "..", "a/../b", "a/..", "a\\b", "C:a", "a\nb"})
        EXPECT_FALSE(Files::StaysInside(bad)) << bad;
}

TEST(Bundle, ServesAsASourceOfAssets) {
    const Scratch folder;
    Files::Write(folder / "kit", Sound);
    Files::Write(folder / "resourcesmanifest",
                 Bundle::Pack({{"ResourcesManifest.txt", "Name\tPath\tFiles\r\nkit\tart/Kit\t.png .sheet.json\r\n"}}));
    const BundleSource source(
        [&](const std::string& name) { return Files::Exists(folder / name) ? Bundle::Open(folder / name) : nullptr; });
    EXPECT_EQ(source.Paths(), (std::vector<std::string>{"art/Kit.png", "art/Kit.sheet.json"}));
    EXPECT_EQ(source.Read("art/Kit.png"), "\x89PNG");
    EXPECT_EQ(source.Read("art/Kit.txt"), std::nullopt);
    EXPECT_EQ(source.Read("nobody"), std::nullopt);
}

TEST(BundleManifest, ReadsWhatItWroteAndNoBadNames) {
    BundleManifest manifest;
    manifest.bundles["kit"] = {Hash128::Of("kit"), {"version"}};
    const BundleManifest read = BundleManifest::Read(Bundle(manifest.Pack()));
    EXPECT_EQ(read.bundles.at("kit").hash, Hash128::Of("kit"));
    EXPECT_EQ(read.bundles.at("kit").dependencies, std::vector<std::string>{"version"});
    EXPECT_EQ(Hash128::Of("").Text(), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Hash128::Parse("null"), std::nullopt);

    manifest.bundles["kit"].dependencies.assign(300'000, "version");
    EXPECT_NO_THROW(BundleManifest::Read(Bundle(manifest.Pack()))) << "a large game has a long list";
    manifest.bundles["kit"].dependencies = {"../kit"};
    EXPECT_THROW(BundleManifest::Read(Bundle(manifest.Pack())), std::runtime_error);
    for (const char* name : {"../kit", "kit.png/x"}) {
        manifest.bundles = {{name, {}}};
        EXPECT_THROW(BundleManifest::Read(Bundle(manifest.Pack())), std::runtime_error) << name;
    }
    EXPECT_THROW(BundleManifest::Read(Bundle(Sound)), std::runtime_error);
}
