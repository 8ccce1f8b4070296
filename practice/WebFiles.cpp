#include "practice/WebFiles.h"
#include "client/tables/DataBasePlus.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "practice/Data.h"
#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"
#include "practice/accounts/Orders.h"
#include "tables/languageCN.h"
#include "tables/languageTW.h"

namespace practice {
namespace {
struct NoticeTexts {
    int title, text;
    std::string picture; // over it
};
DESCRIBE(NoticeTexts, title, text, picture)
const std::vector<NoticeTexts>& News() { return Data<std::vector<NoticeTexts>>("places", "notices"); }
std::string PathOf(const NoticeTexts& notice) { return Str("/news/", notice.picture, ".png"); }

struct Notice {
    int id;
    std::string title, content;
    std::vector<std::string> bannerImages;
    std::string createTime, startTime, endTime;
};
DESCRIBE(Notice, id, title, content, bannerImages, createTime, startTime, endTime)

struct LoginContent {
    std::string tokenValue, serverIp;
    int port, serverId;
    std::vector<Notice> noticeList;
};
DESCRIBE(LoginContent, tokenValue, serverIp, port, serverId, noticeList)

struct Answer {
    int code;
    std::string responseContent;
    LoginContent content;
};
DESCRIBE(Answer, code, responseContent, content)

/// In which country a player on this machine is, in the different forms of five services on the internet.
std::optional<std::string> Place(std::string_view path) {
    static constexpr std::string_view Plain =
        R"({"ip":"127.0.0.1","city":"臺北","country":"臺灣","country_code":"TW"})";
    if (path == "/where/1" || path == "/where/4") return std::string(Plain);
    if (path == "/where/2")
        return R"({"status":"success","query":"127.0.0.1","city":"臺北","country":"臺灣","countryCode":"TW"})";
    if (path == "/where/3") return Str(R"({"ip":)", Plain, "}");
    if (path == "/where/5") return R"({"ipAddress":"127.0.0.1","city":"臺北","countryName":"臺灣","countryCode":"TW"})";
    return std::nullopt;
}

std::vector<Notice> Notices(const std::string& address) {
    const auto tw = DataBasePlus::GetDicInt<languageTWCSVData>();
    const auto cn = DataBasePlus::GetDicInt<languageCNCSVData>();
    const auto both = [&](int text) {
        return ReplaceAll(Str("[CN]", cn.At(text).text, "[CN][TW]", tw.At(text).text, "[TW]"), "{0}", address);
    };
    std::vector<Notice> notices;
    for (const NoticeTexts& notice : News())
        notices.push_back({.id = static_cast<int>(notices.size()) + 1,
                           .title = both(notice.title),
                           .content = both(notice.text),
                           .bannerImages = {address + PathOf(notice)}});
    return notices;
}

/// A table of the game's own, with the addresses of this machine as they are today.
std::string Table(const std::string& name, const std::string& from, const std::string& to) {
    return ReplaceAll(Assets::FindText(name).value_or(""), from, to);
}
}

WebFiles::WebFiles(World& world, std::string address, int gamePort)
    : m_world(world), m_address(std::move(address)), m_gamePort(gamePort) {
    world.webAddress = m_address;
}

std::optional<std::string> WebFiles::Answer(std::string_view path, const std::string& form) {
    if (const auto found = failures.find(path); found != failures.end() && found->second > 0) {
        --found->second;
        return std::nullopt;
    }
    if (path == "/cfg/servers.txt") return Table("GameServerAreaData", "http://127.0.0.1:8080", m_address);
    if (path == "/cfg/select.txt") return Table("SelectNetworkData", "9001", Str(m_gamePort));
    if (path == "/cfg/HotUpdatePathData.txt")
        return "key\tHotupdatePath\tDescription\nGameCenter\t" + m_address + "/update\t-\n";
    if (path.starts_with("/update/")) {
        const std::string_view bundle = path.substr(path.rfind('/') + 1);
        return Files::StaysInside(bundle) ? Files::Read(Str(updates, "/", bundle)) : std::nullopt;
    }
    if (path == "/auth") return Login(form);
    if (path == "/paid") return CreditOrder(m_world, form.substr(form.find('=') + 1)) ? "credited" : "unknown";
    for (const NoticeTexts& notice : News())
        if (path == PathOf(notice)) return Assets::Source().Read(Str("art/", notice.picture, ".png"));
    if (path == "/privacy/zh-TW/index.html") return DataText("privacy.html");
    if (path == "/questionnaire.html") return DataText("questionnaire.html");
    return Place(path);
}

std::string WebFiles::Login(const std::string& form) {
    constexpr std::string_view Field = "token=";
    practice::Answer answer{.code = 1, .responseContent = "no token"};
    if (form.starts_with(Field) && form.size() > Field.size())
        answer = {.content = {.tokenValue = TokenOf(m_world, form.substr(Field.size())),
                              .serverIp = "127.0.0.1",
                              .port = m_gamePort,
                              .serverId = 1,
                              .noticeList = Notices(m_address)}};
    return WriteJson(m_world.Of<AnswerOptions>().Write(ToValue(answer)));
}
}
