#include "client/update/BundleFetcher.h"
#include "client/assets/Content.h"
#include "client/tables/StringPlus.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include <algorithm>
#include <future>

namespace {
/// Plain servers keep no more callers waiting; those beyond would have to call again a second later.
constexpr std::ptrdiff_t MostAsked = 6;
constexpr size_t MostAtOnce = 24; // with those that are being written
/// What of each frame goes to the network: a small file is asked for and here in less than that.
constexpr std::chrono::milliseconds FrameShare(6);

/// One that is on its way. It is checked and written beside the game, which a slow disk would stop for each file.
class Fetching {
public:
    Fetching(const std::string& address, const DownLoadData& wanted)
        : address(address + InAddress(wanted.name)),
          file(Content::FileOf(wanted.name, wanted.md5)),
          m_hash(wanted.md5),
          m_answer(Web::Get(this->address)) {}

    /// Whether it is still with the server.
    bool IsAsked() const { return !m_store.valid(); }
    /// Once it has ended, says what went wrong, if anything did.
    std::optional<std::string> Result() {
        if (m_store.valid())
            return m_store.wait_for(std::chrono::seconds(0)) == std::future_status::ready ? std::optional(m_store.get())
                                                                                          : std::nullopt;
        if (!m_answer->IsDone()) return std::nullopt;
        if (!m_answer->Error().empty()) return m_answer->Error();
        m_store = std::async(std::launch::async, Store, m_answer, m_hash, file);
        return std::nullopt;
    }

    std::string address, file;

private:
    static std::string Store(const std::shared_ptr<WebRequest>& answer, Hash128 hash, const std::string& file) {
        if (Hash128::Of(answer->Body()) != hash) return "this is not the file that the manifest lists";
        return TakeFromBundle(*answer, [&](const Bundle&) { Files::Write(file, answer->Body()); });
    }

    Hash128 m_hash;
    std::shared_ptr<WebRequest> m_answer;
    std::future<std::string> m_store;
};
}

std::string InAddress(std::string_view name) {
    std::vector<std::string> parts;
    for (const std::string_view part : StringPlus::SplitPath(name)) parts.push_back(UrlEncode(part));
    return StringPlus::Combine(parts);
}

std::string TakeFromBundle(const WebRequest& answer, const std::function<void(const Bundle&)>& take) {
    if (!answer.Error().empty()) return answer.Error();
    try {
        take(Bundle(answer.Body()));
        return "";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

Routine FetchBundles(std::shared_ptr<BundleFetch> fetch) {
    const auto countOne = [&fetch] {
        ++fetch->stored;
        if (fetch->onStored) fetch->onStored();
    };
    std::vector<Fetching> running;
    auto frameEnd = std::chrono::steady_clock::now() + FrameShare;
    for (size_t next = 0; next < fetch->list.size() || !running.empty();) {
        const auto mayAsk = [&running] {
            return running.size() < MostAtOnce && std::ranges::count_if(running, &Fetching::IsAsked) < MostAsked;
        };
        for (; next < fetch->list.size() && mayAsk(); ++next) {
            const DownLoadData& wanted = fetch->list[next];
            if (Files::Exists(Content::FileOf(wanted.name, wanted.md5))) {
                Log::Info("文件已更新完毕 ", wanted.name);
                countOne();
            } else {
                running.emplace_back(fetch->address, wanted);
            }
        }
        if (std::chrono::steady_clock::now() < frameEnd) {
            Web::Poll(0.001f);
        } else {
            co_await NextFrame();
            frameEnd = std::chrono::steady_clock::now() + FrameShare;
        }
        for (size_t i = 0; i < running.size();) {
            const std::optional<std::string> problem = running[i].Result();
            if (!problem) {
                ++i;
                continue;
            }
            const Fetching ended = std::move(running[i]);
            running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
            if (problem->empty()) {
                Log::Info("下载成功！ ", ended.address);
                Log::Info("文件存储地址是：", ended.file);
                countOne();
                continue;
            }
            Log::Error("下载出错！ ", ended.address, " ", *problem);
            ++fetch->failures;
            if (!fetch->goesOnAfterFailures) co_return;
        }
    }
}
