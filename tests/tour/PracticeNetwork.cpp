#include "tests/tour/PracticeNetwork.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"

namespace {
constexpr int64_t FirstMorning = 1'700'000'000'000;
}

PracticeNetwork::PracticeNetwork(std::string folder) : world(std::move(folder), FirstMorning) {}

PracticeNetwork::~PracticeNetwork() {
    PairEnd::ReplaceNetwork(nullptr);
    Web::ReplaceNetwork(nullptr);
    Launch::SetOption("servers", std::nullopt);
}

void PracticeNetwork::Connect() {
    Launch::SetOption("servers", "http://practice/cfg/servers.txt");
    PairEnd::ReplaceNetwork([this](const ServerAddress& address) { return Answer(address); });
    Web::ReplaceNetwork([this](const WebAsk& ask) {
        constexpr std::string_view Here = "http://practice";
        std::string form;
        for (const auto& [name, value] : ask.form.value_or(std::vector<std::pair<std::string, std::string>>()))
            form += Str(form.empty() ? "" : "&", name, "=", UrlEncode(value));
        const auto answer =
            ask.address.starts_with(Here) ? m_web.Answer(ask.address.substr(Here.size()), form) : std::nullopt;
        return answer ? *answer : throw std::runtime_error("404 " + ask.address);
    });
}

std::shared_ptr<PairEnd> PracticeNetwork::Answer(const ServerAddress& address) {
    if (!isReachable || address.port != GamePort) return nullptr;
    auto end = std::make_shared<PairEnd>();
    const std::weak_ptr<PairEnd> there = end;
    const int link = server.Join({
        [there](const std::string& bytes) {
            if (const auto open = there.lock()) open->Send(bytes);
        },
        [there] {
            if (const auto open = there.lock()) open->Close();
        },
    });
    m_lines.push_back({end, link});
    return end;
}

void PracticeNetwork::Step(float seconds) {
    for (const auto& [end, link] : std::vector(m_lines)) server.Hear(link, end->Take());
    std::erase_if(m_lines, [&](const Line& line) {
        if (line.end->IsOpen()) return false;
        server.Leave(line.link);
        return true;
    });
    m_unspent += seconds * 1000;
    const auto whole = static_cast<int64_t>(m_unspent);
    m_unspent -= static_cast<float>(whole);
    server.Step(whole);
}

void PracticeNetwork::Break() {
    for (const auto& [end, link] : m_lines) end->Close();
}
