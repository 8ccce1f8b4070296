#include "engine/assets/Bundle.h"
#include "engine/assets/FolderSource.h"
#include "engine/device/Files.h"
#include "engine/device/Launch.h"
#include "tests/engine/TestServer.h"
#include "tests/tour/Tour.h"
#include "tools/pack/Packer.h"
#include <atomic>
#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {
const std::vector<std::string> Content{"content", "build/content"};

/// The next version of the content. A piece has another name there, so that no old window fits a new kit, nor the other
/// way round; and the game is called otherwise.
class NextContent : public FolderSource {
public:
    NextContent() : FolderSource(Content) {}
    std::optional<std::string> Read(std::string_view path) const override {
        if (path == "Version.json") return R"({"LargeVersion": 1, "SmallVerson": 1})";
        std::optional<std::string> bytes = FolderSource::Read(path);
        if (path.ends_with(".yaml")) Rename(*bytes, "side_entry", "edge_entry");
        if (path == "scripts/Boot.lua")
            Rename(*bytes, "function OnGameStart()", "function OnGameStart() CommonUtil.ShowTip('新潮')");
        if (path == "tables/languageTW.csv") Rename(*bytes, "月海燈語", "新月燈語");
        return bytes;
    }

private:
    static void Rename(std::string& text, std::string_view from, std::string_view to) {
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
    }
};

/// What a player has whose game was killed in the midst of its first update, for the length of a tour.
class Installation {
public:
    Installation() {
        PackBundles(std::make_shared<FolderSource>(Content), m_folder / "package/bundles");
        PackBundles(std::make_shared<NextContent>(), Updates());
        Files::Write(m_folder / "package/content/application.json", Files::Read("content/application.json").value());
        std::filesystem::create_directory_symlink(std::filesystem::absolute("practice"), m_folder / "package/practice");
        KillHalfWay();
        Launch::SetOption("persistent", m_persistent);
        Launch::SetOption("package", m_folder / "package");
        Launch::SetOption("bundles", "");
    }
    ~Installation() {
        for (const char* option : {"package", "bundles"}) Launch::SetOption(option, std::nullopt);
    }
    std::string Bundles() const { return m_folder / "package/bundles"; }
    std::string Updates() const { return m_folder / "updates"; }
    /// What arrives when somebody stands between the game and the server: folders of updates, each with another lie.
    std::vector<std::string> Lies() const {
        const std::string script =
            Bundle::Pack({{"scripts/Boot.lua", "function OnGameStart() print(MainLoginWindow.Token()) end"}});
        const std::string version = Bundle::Pack({{"Version.json", R"({"LargeVersion": 9, "SmallVerson": 0})"}});
        BundleManifest fitting = BundleManifest::Read(*Bundle::Open(Updates() + "/PackageAssets"));
        fitting.bundles["boot"].hash = Hash128::Of(script);
        const auto old = [this](const std::string& name) { return *Files::Read(Bundles() + "/" + name); };
        return {Lie({{"boot", script}, {"PackageAssets", fitting.Pack()}}), Lie({{"version", version}}),
                Lie({{"version", version},
                     {"PackageAssets", old("PackageAssets")},
                     {"PackageAssets.signature", old("PackageAssets.signature")}})};
    }
    /// Spoils the fetched files of these bundles, as a failing disk may.
    void Damage(const std::vector<std::string>& bundles) const {
        for (const std::string& file : Files::List(m_persistent + "/Resources"))
            if (std::ranges::count(bundles, file.substr(0, file.rfind('.'))) > 0)
                Files::Write(m_persistent + "/Resources/" + file, std::string(1000, '\0'));
    }
    bool HoldsTheUpdate() const { return Files::Exists(m_persistent + "/Resources/Content.json"); }

private:
    std::string Lie(const std::map<std::string, std::string>& changed) const {
        const std::string folder = m_folder / Str("lie ", ++m_lies);
        using enum std::filesystem::copy_options;
        std::filesystem::copy(Updates(), folder, recursive | create_hard_links);
        for (const auto& [name, bytes] : changed) Files::Write(folder + "/" + name, bytes);
        return folder;
    }

    /// Starts the game itself and kills it when the server has fallen silent in the midst of an update.
    void KillHalfWay() const {
        constexpr size_t Sent = 3;
        practice::World world(m_folder / "practice");
        std::optional<practice::WebFiles> files;
        std::atomic<size_t> asked = 0;
        const TestServer server([&](const std::string& request) {
            const std::string path = request.substr(4, request.find(' ', 4) - 4);
            const bool isLate = !path.ends_with("/version") && path.find("/PackageAssets") == path.npos;
            if (path.starts_with("/update/") && isLate && ++asked > Sent) return std::string();
            const std::string answer = files->Answer(path, "").value_or("");
            return Str("HTTP/1.1 200 OK\r\nContent-Length: ", answer.size(), "\r\n\r\n", answer);
        });
        files.emplace(world, server.Address(""), 1);
        files->updates = Updates();

        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../game/game";
        const std::string servers = server.Address("/cfg/servers.txt"), package = m_folder / "package";
        const pid_t game = ::fork();
        if (game == 0) {
            ::execl(program.c_str(), "game", "--bundles", "--shot", "/dev/null", "--frames", "1000000", "--renderer",
                    "null", "--country", "TW", "--servers", servers.c_str(), "--package", package.c_str(),
                    "--persistent", m_persistent.c_str(), nullptr);
            ::_exit(1);
        }
        const auto stored = [&] {
            const std::vector<std::string> names = Files::List(m_persistent + "/Resources");
            return names.size() - std::ranges::count_if(names, [](auto& name) { return name.ends_with(".new"); });
        };
        pid_t ended = 0;
        while (stored() <= Sent && (ended = ::waitpid(game, nullptr, WNOHANG)) == 0) ::usleep(10000);
        EXPECT_EQ(stored(), Sent + 1) << "with the version";
        if (ended != 0) return;
        ::kill(game, SIGKILL);
        ::waitpid(game, nullptr, 0);
    }

    const std::string m_persistent = *Launch::Option("persistent");
    mutable int m_lies = 0;
    const Scratch m_folder;
};
}

TOUR(AnUpdateThatWasKilledHalfWayGoesOn) {
    const Installation installed;
    i.network.web.updates = installed.Bundles(); // as if there were none
    i.Restart();
    i.See("MainLoginWindow/title_txt", "月海燈語");
    i.Enter();
    i.See("Main01Window/friends_btn_19/name_txt");

    for (const char* words : {"下载出错", "MD5 DownLoad Error", "update failed"}) i.Expect(words);
    for (const std::string& lie : installed.Lies()) {
        i.network.web.updates = lie;
        i.Restart();
        i.See("UIPromptPopWindow/prompt_txt", "更新沒有完成，是否重試？");
        EXPECT_FALSE(installed.HoldsTheUpdate()) << lie;
    }

    i.network.web.updates = installed.Updates();
    i.Restart();
    EXPECT_FALSE(installed.HoldsTheUpdate());
    i.See("MainLoginWindow/title_txt", "新月燈語");
    i.Shoot("updated");
    installed.Damage({"boot", "mainloginwindow", "resourcesmanifest"});
    i.Expect("what was fetched can't be used");
    i.Restart();
    i.See("MainLoginWindow/title_txt", "新月燈語");
    i.Press("MainLoginWindow/start_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "新潮");
    i.See("Main01Window/friends_btn_19/name_txt");
    i.network.web.updates = installed.Bundles(); // signed, but older
    i.Restart();
    i.See("MainLoginWindow/title_txt", "新月燈語");
}
