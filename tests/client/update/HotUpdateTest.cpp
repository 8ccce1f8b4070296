#include "client/assets/Content.h"
#include "client/assets/ResourceManager.h"
#include "client/data/DataManager.h"
#include "client/states/ApplicationStatusManager.h"
#include "client/update/BundleFetcher.h"
#include "client/update/HotUpdateManager.h"
#include "engine/assets/Bundle.h"
#include "engine/device/FolderLock.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/TestServer.h"
#include "tools/pack/Packer.h"
#include <condition_variable>
#include <csignal>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using enum HotUpdateStatusEnum;

MemorySource::Files TextsOf(int small) {
    MemorySource::Files files{{"Version.json", Str(R"({"LargeVersion": "1", "SmallVerson": )", small, "}")},
                              {"texts/Help.txt", Str("help ", small)},
                              {"texts/Rules.txt", "rules"},
                              {"tables/Prices.txt", Str("key\tprice\nbread\t", small)}};
    if (small > 0) files["texts/News.txt"] = "news";
    return files;
}

/// Where a game updates itself.
class Mending : public IApplicationStatus {
    bool ShowsInstalledContent() const override { return true; }
};
STATUS(Mending)

/// A game of version 1.0 and a server on this machine that has 1.1.
class HotUpdateTest : public ClientTest {
protected:
    struct Reported {
        HotUpdateStatusEnum status;
        float progress;
        bool operator==(const Reported&) const = default;
    };
    using Reports = std::vector<Reported>;
    /// What the server sends for a file, which a test may spoil. Several are asked for at once.
    using Spoil = std::function<std::string(const std::string& name, std::string bytes)>;

    HotUpdateTest() {
        Launch::SetOption("package", m_folder / "package");
        Pack("package/bundles", TextsOf(0));
        Pack("server", TextsOf(1));
    }
    ~HotUpdateTest() override { Launch::SetOption("package", std::nullopt); }

    void Pack(std::string_view folder, MemorySource::Files files) const {
        PackBundles(std::make_shared<MemorySource>(std::move(files)), m_folder / folder);
    }
    void Offer(const BundleManifest& manifest) const {
        Files::Write(OnServer("PackageAssets"), manifest.Pack());
        Sign(OnServer("PackageAssets"));
    }
    std::string OnServer(const std::string& name) const { return m_folder / "server/" + name; }

    static void Start(const std::string& status = "GameStatus") {
        Engine::Reset();
        ApplicationManager::Start(ApplicationSettings{.m_useAssetsBundle = true});
        ApplicationStatusManager::EnterStatus(status);
    }

    /// Updates the running game until that ends. The server breaks off after so many bytes in all.
    Reports Update(size_t cutAfter = std::string::npos, const Spoil& spoil = nullptr) const {
        std::mutex lock;
        size_t left = cutAfter;
        const TestServer server([&](const std::string& request) {
            const std::string path = request.substr(4, request.find(' ', 4) - 4), root = "/update/Android/1.0/";
            const std::string name = path.starts_with(root) ? path.substr(root.size()) : "nothing";
            std::string bytes = Files::Read(OnServer(name)).value_or("<html>");
            if (spoil) bytes = spoil(name, std::move(bytes));
            bytes = Str("HTTP/1.1 200 OK\r\nContent-Length: ", bytes.size(), "\r\n\r\n", bytes);
            const std::lock_guard guard(lock);
            bytes.resize(std::min(left, bytes.size()));
            left -= bytes.size();
            return bytes.empty() ? std::string("\r\n") : bytes;
        });
        Reports reports;
        HotUpdateManager::StartHotUpdate(server.Address("/update"), [&](const HotUpdateStatusInfo& info) {
            EXPECT_EQ(info.m_loadState->isDone, info.m_loadState->progress == 1);
            const Reported now{info.m_status, info.m_loadState->progress};
            if (reports.empty() || reports.back() != now) reports.push_back(now);
        });
        while (reports.back().status > UpdateSuccess) {
            Web::Poll(1);
            Engine::Step(0.01f);
        }
        return reports;
    }

    /// As it was installed.
    void Reinstall() const {
        Engine::Reset();
        Files::Delete(m_folder / "Resources");
    }
    /// All of the old content holds, or all of the new.
    static void IsWhole() {
        const bool isNew = ResourceManager::GetResourceIsExist("news");
        EXPECT_EQ(ResourceManager::LoadText("help"), isNew ? "help 1" : "help 0");
        EXPECT_EQ(ResourceManager::LoadText("rules"), "rules");
    }

    const Quiet m_quiet;
};
}

TEST_F(HotUpdateTest, FetchesWhatChangedAndReportsEveryStep) {
    Start();
    EXPECT_EQ(ApplicationManager::Version(), "1.0.1.0");
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    EXPECT_EQ(DataManager::GetData("Prices")->GetLineFromKey("bread")->Get<std::string>("price"), "0");

    std::mutex lock;
    std::multiset<std::string> fetched;
    Reports reports = Update(std::string::npos, [&](const std::string& name, std::string bytes) {
        const std::lock_guard guard(lock);
        fetched.insert(name);
        return bytes;
    });
    EXPECT_EQ(fetched, (std::multiset<std::string>{"version", "PackageAssets", "PackageAssets.signature", "help",
                                                   "news", "prices", "resourcesmanifest", "version"}));
    std::erase_if(reports, [](const Reported& one) { // how far a single request has come
        return one.status >= DownLoadingVersionFile && one.status <= DownLoadingManifestFile && one.progress != 0 &&
               one.progress != 0.1f && one.progress != 0.2f;
    });
    Reports expected{{DownLoadingVersionFile, 0},
                     {DownLoadingVersionFile, 0.1f},
                     {Updating, 0.1f},
                     {DownLoadingManifestFile, 0.1f},
                     {DownLoadingManifestFile, 0.2f}};
    for (int i = 1; i <= 5; ++i) expected.push_back({Updating, 0.2f + 0.8f * (static_cast<float>(i) / 6)});
    expected.push_back({UpdateSuccess, 1});
    EXPECT_TRUE(reports == expected);

    const auto showsTheNew = [] {
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 1");
        EXPECT_EQ(ResourceManager::LoadText("news"), "news");
        EXPECT_EQ(DataManager::GetData("Prices")->GetLineFromKey("bread")->Get<std::string>("price"), "1");
    };
    showsTheNew();
    Start();
    showsTheNew();
    EXPECT_EQ(ApplicationManager::Version(), "1.0.1.1");
    EXPECT_EQ(Update().back(), (Reported{NoUpdate, 1}));
    Pack("server", TextsOf(0));
    EXPECT_EQ(Update().back(), (Reported{NoUpdate, 1})) << "nothing leads back to an older version";
}

TEST_F(HotUpdateTest, ComparesTheLargeVersionFirst) {
    const struct {
        const char* server;
        Reported end;
    } cases[] = {{R"({"LargeVersion": 2, "SmallVerson": 0})", {NeedUpdateApplication, 0.1f}},
                 {R"({"LargeVersion": 0, "SmallVerson": 9})", {NoUpdate, 1}},
                 {R"({"LargeVersion": 1, "SmallVerson": 0})", {NoUpdate, 1}},
                 {R"({"LargeVersion": 1, "SmallVerson": 1.5})", {VersionFileDownLoadFail, 0}},
                 {R"({"LargeVersion": 1})", {VersionFileDownLoadFail, 0}},
                 {R"([])", {VersionFileDownLoadFail, 0}}};
    Start();
    for (const auto& [version, end] : cases) {
        const std::string bundle = Bundle::Pack({{"Version.json", version}});
        Files::Write(OnServer("version"), bundle);
        BundleManifest manifest = BundleManifest::Read(*Bundle::Open(OnServer("PackageAssets")));
        manifest.bundles["version"].hash = Hash128::Of(bundle);
        Offer(manifest);
        EXPECT_EQ(Update().back(), end) << version;
    }
}

TEST_F(HotUpdateTest, GoesOnWhereTheServerBrokeOff) {
    for (size_t cut = 1, done = 0; !done && !HasFailure(); cut += 97) {
        Reinstall();
        Start();
        done = Update(cut).back().status == UpdateSuccess;
        Start();
        IsWhole();
        EXPECT_EQ(Update().back().status, done ? NoUpdate : UpdateSuccess) << "cut off after " << cut << " bytes";
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 1");
    }
}

TEST_F(HotUpdateTest, GoesOnWhereTheGameWasKilled) {
    const auto diesAtLine = [&](int line) {
        const pid_t child = ::fork();
        if (child == 0) {
            Start();
            Log::Subscribe([&](const LogLine&) {
                if (--line == 0) ::raise(SIGKILL);
            });
            Update();
            ::_exit(0);
        }
        int end = 0;
        ::waitpid(child, &end, 0);
        return WIFSIGNALED(end);
    };
    int line = -1;
    do {
        Reinstall();
    } while (diesAtLine(line += 2) && [&] {
        Start();
        IsWhole();
        Update();
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 1") << "killed at line " << line;
        EXPECT_EQ(ResourceManager::LoadText("news"), "news");
        return !HasFailure();
    }());
    EXPECT_GT(line, 20);
}

TEST_F(HotUpdateTest, RefusesWhatIsNotTheListedFile) {
    std::string liar = *Files::Read(OnServer("help"));
    liar[8] = '\x7f'; // a longer list of files than it has
    const struct {
        std::string name, bytes;
        HotUpdateStatusEnum end;
    } cases[] = {{"version", "<html>", Md5FileDownLoadFail},
                 {"PackageAssets", "<html>", Md5FileDownLoadFail},
                 {"help", "<html>", UpdateFail},
                 {"help", *Files::Read(OnServer("news")), UpdateFail},
                 {"help", liar, UpdateFail}};
    Start();
    const auto refuses = [&](const std::string& name, const std::string& bytes, HotUpdateStatusEnum end) {
        const size_t before = m_quiet.Lines().size();
        const auto spoil = [&](const std::string& asked, std::string sound) { return asked == name ? bytes : sound; };
        EXPECT_EQ(Update(std::string::npos, spoil).back().status, end) << name;
        EXPECT_EQ(m_quiet.Lines().size(), before + 1);
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    };
    for (const auto& [name, bytes, end] : cases) refuses(name, bytes, end);

    // The same when the manifest knows it.
    BundleManifest manifest = BundleManifest::Read(*Bundle::Open(OnServer("PackageAssets")));
    manifest.bundles["help"].hash = Hash128::Of(liar);
    Offer(manifest);
    refuses("help", liar, UpdateFail);
    for (const char* name : {"../x", "Content.json/x", "help.0123456789abcdef0123456789abcdef/x"}) {
        BundleManifest astray = manifest;
        astray.bundles[name];
        Offer(astray);
        refuses("", "", Md5FileDownLoadFail);
    }
}

TEST_F(HotUpdateTest, TakesOnlyWhatItsPublisherHasSignedAndNothingOlder) {
    const auto read = [&](const std::string& folder, const std::string& name) {
        return *Files::Read(m_folder / folder + "/" + name);
    };
    Pack("old", TextsOf(1));
    Pack("server", TextsOf(2));
    Pack("next", TextsOf(3));
    Start();
    Update();
    Files::Delete(m_folder / "server");
    std::filesystem::rename(m_folder / "next", m_folder / "server");

    const std::string script = Bundle::Pack({{"texts/Help.txt", "give me your token"}});
    BundleManifest forged = BundleManifest::Read(*Bundle::Open(OnServer("PackageAssets")));
    forged.bundles["help"].hash = Hash128::Of(script);
    const std::string newer = Bundle::Pack({{"Version.json", R"({"LargeVersion": 1, "SmallVerson": 9})"}}),
                      larger = Bundle::Pack({{"Version.json", R"({"LargeVersion": 2, "SmallVerson": 0})"}});
    const struct {
        std::string what;
        std::map<std::string, std::string> changed;
        HotUpdateStatusEnum end;
    } cases[] = {{"a script", {{"help", script}}, UpdateFail},
                 {"a script and the list", {{"help", script}, {"PackageAssets", forged.Pack()}}, Md5FileDownLoadFail},
                 {"no signature", {{"PackageAssets.signature", ""}}, Md5FileDownLoadFail},
                 {"the version", {{"version", newer}}, Md5FileDownLoadFail},
                 {"one that wants a new installation", {{"version", larger}}, Md5FileDownLoadFail},
                 {"an old list, as a cache may",
                  {{"PackageAssets", read("old", "PackageAssets")},
                   {"PackageAssets.signature", read("old", "PackageAssets.signature")}},
                  Md5FileDownLoadFail},
                 {"an old state",
                  {{"PackageAssets", read("old", "PackageAssets")},
                   {"PackageAssets.signature", read("old", "PackageAssets.signature")},
                   {"version", read("old", "version")}},
                  NoUpdate}};
    for (const auto& [what, changed, end] : cases) {
        const auto between = [&](const std::string& name, std::string sound) {
            return changed.contains(name) ? changed.at(name) : sound;
        };
        EXPECT_EQ(Update(std::string::npos, between).back().status, end) << what;
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 2") << what;
    }
    EXPECT_THROW(Content::Choose(SignedManifest::Open(m_folder / "old/PackageAssets")), std::runtime_error);
    EXPECT_EQ(Update().back().status, UpdateSuccess);

    // Who gets at the disk once has no say after the next start.
    const std::string holds = Content::FileOf("PackageAssets", Hash128::Of(read("server", "PackageAssets"))),
                      useless = Content::FileOf("help", Hash128::Of(script));
    for (const std::string& file : {holds, holds + ".new"}) Files::Write(file, forged.Pack());
    Files::Write(useless, script);
    Start();
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    Content::Tidy(SignedManifest::Open(OnServer("PackageAssets")));
    for (int i = 0; i < 1000 && Files::Exists(useless); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    for (const std::string& file : {holds, holds + ".new"})
        EXPECT_TRUE(Files::Exists(file)) << "the update that comes may be writing it";
    EXPECT_EQ(Update().back().status, UpdateSuccess);
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 3");
}

TEST_F(HotUpdateTest, AFailedUpdateLeavesTheOneBeforeAndASoundOneKeepsItsMarks) {
    Start();
    Update();
    Content::Choose(Content::Newest()->Signed(), "moved");
    Pack("server", TextsOf(2));
    const auto spoil = [](const std::string& name, std::string bytes) { return name == "help" ? "<html>" : bytes; };
    EXPECT_EQ(Update(std::string::npos, spoil).back().status, UpdateFail);
    Start();
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 1");
    EXPECT_EQ(Update().back().status, UpdateSuccess);
    Start();
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 2");
    EXPECT_TRUE(Content::HasMark("moved"));
}

TEST_F(HotUpdateTest, FetchesSeveralAtOnce) {
    std::mutex lock;
    std::condition_variable more;
    int asked = 0;
    Start();
    const Reports reports = Update(std::string::npos, [&](const std::string& name, std::string bytes) {
        if (name != "help" && name != "news" && name != "prices") return bytes;
        std::unique_lock guard(lock);
        ++asked;
        more.notify_all();
        EXPECT_TRUE(more.wait_for(guard, std::chrono::seconds(10), [&] { return asked == 3; })) << name;
        return bytes;
    });
    EXPECT_EQ(reports.back().status, UpdateSuccess);
}

TEST_F(HotUpdateTest, LongOnesComeOneAfterTheOther) {
    std::string film(2'000'000, ' ');
    std::ranges::generate(film, std::minstd_rand()); // can't be packed smaller
    const std::string bytes = Bundle::Pack({{"film", film}});
    std::atomic<int> asked = 0;
    const TestServer server([&](const std::string&) {
        ++asked;
        return Str("HTTP/1.1 200 OK\r\nContent-Length: ", bytes.size(), "\r\n\r\n", bytes);
    });
    Start();
    const auto fetch = std::make_shared<BundleFetch>();
    fetch->address = server.Address("/");
    for (const char* name : {"a", "b", "c"}) fetch->list.push_back({name, Hash128::Of(bytes)});
    fetch->mostBytes = 1000;
    const RunningRoutine work = ApplicationManager::Instance().StartRoutine(FetchBundles(fetch));
    while (!work.IsDone()) Engine::Step(0.01f);
    EXPECT_EQ(fetch->stored, 3u);
    EXPECT_EQ(asked, 5) << "all at once, and then those again that weren't ahead";
}

TEST_F(HotUpdateTest, AnotherInstallationTakesOverAndWhatWasFetchedWaits) {
    Start();
    Update();
    MemorySource::Files other = TextsOf(0);
    other["texts/Rules.txt"] = "other rules";
    Pack("package/bundles", other);
    Start();
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    EXPECT_EQ(ResourceManager::LoadText("rules"), "other rules");
    std::atomic<int> asked = 0;
    Update(std::string::npos, [&](const std::string&, std::string bytes) { return ++asked, bytes; });
    EXPECT_EQ(asked, 4) << "the version, the manifest with its signature, and the rules";
    IsWhole();
}

TEST_F(HotUpdateTest, NothingHoldsThatIsNotWhole) {
    Start();
    Files::CreateFolder(m_folder / "Resources/Content.json/x");     // which gives way
    Files::CreateFolder(m_folder / "Resources/Content.json.new/x"); // where the file would be written first
    EXPECT_EQ(Update().back().status, UpdateFail);
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    Files::Delete(m_folder / "Resources/Content.json.new");
    EXPECT_EQ(Update().back().status, UpdateSuccess);

    const std::string news = Content::FileOf("news", *Content::Newest()->HashOf("news"));
    for (const auto& [file, bytes] : {std::pair{news, ""}, {m_folder / "Resources/Content.json", "{"}}) {
        Files::Delete(file);
        if (*bytes) Files::Write(file, bytes);
        Start();
        EXPECT_EQ(ResourceManager::LoadText("help"), "help 0") << file;
        EXPECT_EQ(Update().back().status, UpdateSuccess);
        EXPECT_EQ(ResourceManager::LoadText("news"), "news");
    }
}

TEST_F(HotUpdateTest, WhatAPowerFailureSpoiledIsFetchedAgain) {
    const BundleManifest manifest = BundleManifest::Read(*Bundle::Open(OnServer("PackageAssets")));
    const std::string news = Content::FileOf("news", manifest.bundles.at("news").hash);
    Start();
    for (const std::string& left : {std::string(), Files::Read(OnServer("news"))->substr(0, 20)}) {
        Files::Write(news, left);
        EXPECT_EQ(Update().back().status, UpdateSuccess);
        EXPECT_EQ(ResourceManager::LoadText("news"), "news");
        Reinstall();
        Start();
    }
}

TEST_F(HotUpdateTest, WhatIsDamagedLaterIsFetchedAgainAndNothingElse) {
    std::set<std::string> fetched;
    std::mutex lock;
    const auto note = [&](const std::string& name, std::string bytes) {
        const std::lock_guard guard(lock);
        fetched.insert(name);
        return bytes;
    };
    Start();
    Update();
    const auto damage = [&] {
        const std::string news = Content::FileOf("news", *Content::Newest()->HashOf("news"));
        std::string bytes = *Files::Read(news);
        bytes.back() ^= 1;
        Files::Write(news, bytes);
        fetched.clear();
    };
    // Found when it is opened.
    damage();
    Start();
    EXPECT_EQ(ResourceManager::LoadText("news"), "");
    Start();
    EXPECT_EQ(Update(std::string::npos, note).back().status, UpdateSuccess);
    EXPECT_EQ(fetched, (std::set<std::string>{"version", "PackageAssets", "PackageAssets.signature", "news"}));
    EXPECT_EQ(ResourceManager::LoadText("news"), "news");

    // Found by the next update, before anybody has opened it.
    damage();
    Pack("server", TextsOf(2));
    EXPECT_EQ(Update(std::string::npos, note).back().status, UpdateSuccess);
    EXPECT_TRUE(fetched.contains("news"));
    EXPECT_EQ(ResourceManager::LoadText("news"), "news");
}

TEST_F(HotUpdateTest, WhatIsDamagedDoesNotSpoilTheStartThatFindsIt) {
    Start();
    Update();
    for (const std::string& name : Files::List(m_folder / "Resources"))
        for (const bool isRunning : {false, true}) {
            const std::string file = m_folder / "Resources/" + name;
            if (isRunning) Start("Mending");
            std::string bytes = Files::Read(file).value();
            bytes[bytes.size() / 2] ^= 1;
            Files::Write(file, bytes);
            if (!isRunning) Start("Mending");
            Update();
            EXPECT_TRUE(ResourceManager::GetResourceIsExist("news")) << name;
            EXPECT_EQ(ResourceManager::LoadText("help"), "help 1") << name;
        }
}

TEST_F(HotUpdateTest, WhatIsDamagedWhileTheGameRunsIsThereAgainAMomentLater) {
    Start();
    Update();
    const std::string news = Content::FileOf("news", *Content::Newest()->HashOf("news"));
    Files::Write(news, "");
    Web::ReplaceNetwork([&](const WebAsk&) { return Files::Read(OnServer("news")).value(); });
    EXPECT_EQ(ResourceManager::LoadText("news"), "");
    for (int i = 0; i < 1000 && !Files::Exists(news); ++i) {
        Engine::Step(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    Web::ReplaceNetwork(nullptr);
    EXPECT_EQ(ResourceManager::LoadText("news"), "news");
}

TEST_F(HotUpdateTest, WhatUpdatesTheGameShowsOnlyWhatCameWithIt) {
    Start();
    Update();
    Start("Mending");
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 0");
    EXPECT_EQ(Update().back().status, NoUpdate);
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 1") << "the game may go on";
    Start("Mending");
    ApplicationStatusManager::EnterStatus("GameStatus");
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 1") << "also without an update";
}

TEST_F(HotUpdateTest, WhatNobodyNeedsAnyMoreIsDeleted) {
    Start();
    Update();
    const std::string old = Content::FileOf("help", *Content::Newest()->HashOf("help"));
    Pack("server", TextsOf(2));
    Update();
    EXPECT_TRUE(Files::Exists(old)) << "it may still be in use";
    {
        const SharedFolderLock another(m_folder / "Resources");
        Pack("server", TextsOf(3));
        Update();
        EXPECT_TRUE(Files::Exists(old)) << "another game may need it";
    }
    Pack("server", TextsOf(4));
    Update();
    EXPECT_EQ(ResourceManager::LoadText("help"), "help 4");
    for (int i = 0; i < 1000 && Files::Exists(old); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(Files::Exists(old));
}

TEST_F(HotUpdateTest, NamesMayLeadThroughAnyNumberOfFolders) {
    EXPECT_EQ(InAddress("a b/c"), "a%20b/c");
    EXPECT_EQ(InAddress(std::string(200000, '/')).size(), 200000u);
}

TEST_F(HotUpdateTest, TheLatestUpdateTakesThePlaceOfTheOneBefore) {
    Web::ReplaceNetwork([](const WebAsk&) -> std::string { throw std::runtime_error("no network"); });
    Start();
    std::string reports;
    HotUpdateManager::StartHotUpdate("http://here", [&] { reports += 'a'; });
    HotUpdateManager::StartHotUpdate("http://here", [&](const HotUpdateStatusInfo& info) {
        reports += info.isFailed ? 'B' : 'b';
        if (info.isFailed) HotUpdateManager::StartHotUpdate("http://here", [&] { reports += 'c'; });
    });
    for (int i = 0; i < 5; ++i) Engine::Step(0.01f);
    EXPECT_EQ(reports, "aabbBccc");
    Web::ReplaceNetwork(nullptr);
}
