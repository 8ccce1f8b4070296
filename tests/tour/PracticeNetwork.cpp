#include "tests/tour/PracticeNetwork.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"

namespace {
void Deliver(const std::shared_ptr<PairEnd>& end, std::deque<std::string>& coming) {
    const std::string message = std::move(coming.front());
    coming.pop_front();
    if (end) end->Send(message);
}
}

PracticeNetwork::PracticeNetwork(std::string folder) : world(std::move(folder)) {}

PracticeNetwork::~PracticeNetwork() {
    PairEnd::ReplaceNetwork(nullptr);
    Web::ReplaceNetwork(nullptr);
    for (const char* option : {"servers", "accounts", "auth"}) Launch::SetOption(option, std::nullopt);
}

void PracticeNetwork::Connect() {
    Launch::SetOption("accounts", Str("practice:", AccountPort));
    Launch::SetOption("servers", Str(WebAddress, "/cfg/servers.txt"));
    Launch::SetOption("auth", std::string(WebAddress));
    PairEnd::ReplaceNetwork([this](const ServerAddress& address) { return Answer(address); });
    Web::ReplaceNetwork([this](const WebAsk& ask) {
        std::string form;
        for (const auto& [name, value] : ask.form.value_or(std::vector<std::pair<std::string, std::string>>()))
            form += Str(form.empty() ? "" : "&", name, "=", UrlEncode(value));
        const bool isHere = ask.address.starts_with(WebAddress);
        const auto answer = isHere ? web.Answer(ask.address.substr(WebAddress.size()), form) : std::nullopt;
        return answer ? *answer : throw std::runtime_error("404 " + ask.address);
    });
}

std::shared_ptr<PairEnd> PracticeNetwork::Answer(const ServerAddress& address) {
    if (!isReachable || (address.port != GamePort && address.port != AccountPort)) return nullptr;
    auto end = std::make_shared<PairEnd>();
    const auto coming = std::make_shared<std::deque<std::string>>();
    const auto send = [there = std::weak_ptr(end), coming](const std::string& bytes) {
        coming->push_back(bytes);
        if (!Launch::Option("slowly")) Deliver(there.lock(), *coming);
    };
    const auto close = [there = std::weak_ptr(end), coming] {
        while (!coming->empty()) Deliver(there.lock(), *coming);
        if (const auto open = there.lock()) open->Close();
    };
    if (address.port == GamePort) {
        const int link = server.Join({send, close});
        m_lines.push_back({end, coming, [this, link](std::string_view bytes) { server.Hear(link, bytes); },
                           [this, link] { server.Leave(link); }});
    } else {
        const auto caller = std::make_shared<practice::Caller>(world, send);
        m_lines.push_back({end, coming, [caller](std::string_view bytes) { caller->Hear(bytes); }, [] {}});
    }
    return end;
}

void PracticeNetwork::Step(float seconds) {
    for (const Line& line : std::vector(m_lines)) {
        const std::string bytes = line.end->Take();
        if (hears) line.heard(bytes);
        if (!line.coming->empty()) Deliver(line.end, *line.coming);
    }
    std::erase_if(m_lines, [&](const Line& line) {
        if (line.end->IsOpen()) return false;
        line.left();
        return true;
    });
    m_unspent += seconds * 1000;
    const auto whole = static_cast<int64_t>(m_unspent);
    m_unspent -= static_cast<float>(whole);
    server.Step(whole);
}

void PracticeNetwork::Break() {
    for (const Line& line : std::vector(m_lines)) line.end->Close();
}
