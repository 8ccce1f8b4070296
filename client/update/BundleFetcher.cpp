#include "client/update/BundleFetcher.h"
#include "client/assets/Content.h"
#include "client/files/PathTool.h"
#include "client/tables/StringPlus.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/object/RealTime.h"
#include <algorithm>

namespace {
/// Simple servers queue no more connections than that; others would have to try again a second later.
constexpr std::ptrdiff_t MostAsked = 6;
constexpr size_t MostAtOnce = 24; // with those that are being written
/// The part of each frame that is spent on the network. A small file is requested and received in less than that.
constexpr std::chrono::milliseconds FrameShare(10);

/// A bundle on its way: looked for on the device, else fetched and stored. It is read, checked and written beside the
/// game, which a large file or a slow disk would stop.
class Fetching {
public:
    Fetching(const std::string& address, const DownLoadData& wanted)
        : address(address + InAddress(wanted.name)), file(Content::FileOf(wanted.name, wanted.md5)), wanted(wanted) {
        if (Files::Exists(file))
            m_work = std::async(std::launch::async, Look, file, wanted.md5);
        else
            m_answer = Web::Get(this->address, LongestBundle);
    }

    /// Whether the server has been asked for it.
    bool IsAsked() const { return !m_work.valid(); }
    /// Whether it was here already.
    bool WasHere() const { return !m_answer; }
    /// The bytes that have come.
    size_t Length() const { return m_answer ? m_answer->Body().size() : 0; }
    /// Once it has ended, says what went wrong, if anything did.
    std::optional<std::string> Result() {
        if (m_work.valid()) {
            if (!RealTime::HasEnded(m_work)) return std::nullopt;
            std::string problem = m_work.get();
            if (m_answer || problem.empty()) return problem;
            m_answer = Web::Get(address, LongestBundle);
        }
        if (!m_answer->IsDone()) return std::nullopt;
        if (!m_answer->Error().empty()) return m_answer->Error();
        m_work = std::async(std::launch::async, Store, m_answer, wanted.md5, file);
        return std::nullopt;
    }

    std::string address, file;
    DownLoadData wanted;

private:
    /// A phone that lost power during the last update may have left an incomplete file.
    static std::string Look(const std::string& file, Hash128 hash) {
        return Content::IsWhole(file, hash) ? "" : "it is damaged";
    }
    static std::string Store(const std::shared_ptr<WebRequest>& answer, Hash128 hash, const std::string& file) {
        if (Hash128::Of(answer->Body()) != hash) return "this is not the file that the manifest lists";
        return TakeFromBundle(*answer, [&](const Bundle&) { Content::Store(file, answer->Body()); });
    }

    std::shared_ptr<WebRequest> m_answer;
    std::future<std::string> m_work;
};

/// The bundles of a list: some on their way, the others behind them.
class FetchQueue {
public:
    explicit FetchQueue(BundleFetch& fetch) : m_fetch(fetch) {}

    bool IsOver() const { return m_next == m_fetch.list.size() && m_postponed.empty() && m_running.empty(); }

    void Begin() {
        const auto hasRoom = [this] {
            return m_running.size() < MostAtOnce && std::ranges::count_if(m_running, &Fetching::IsAsked) < MostAsked;
        };
        while (m_next < m_fetch.list.size() && hasRoom())
            m_running.emplace_back(m_fetch.address, m_fetch.list[m_next++]);
        if (!m_running.empty() || m_postponed.empty()) return;
        m_running.emplace_back(m_fetch.address, m_postponed.back());
        m_postponed.pop_back();
    }

    void TakeEnded() {
        for (Fetching& one : std::exchange(m_running, {}))
            if (const std::optional<std::string> problem = one.Result())
                Count(one, *problem);
            else
                m_running.push_back(std::move(one));
    }

    /// Nothing says before how long each one is. Where several are too much together, only the longest goes on. The
    /// others begin anew at the end, one after the other.
    void SpareMemory() {
        size_t length = 0;
        for (const Fetching& one : m_running) length += one.Length();
        if (length <= m_fetch.mostBytes) return;
        const std::string longest = std::ranges::max_element(m_running, {}, &Fetching::Length)->wanted.name;
        std::erase_if(m_running, [&](const Fetching& one) {
            const bool waits = one.IsAsked() && one.wanted.name != longest;
            if (waits) m_postponed.push_back(one.wanted);
            return waits;
        });
    }

private:
    void Count(const Fetching& ended, const std::string& problem) {
        if (!problem.empty()) {
            Log::Error("下载出错！ ", ended.address, " ", problem);
            ++m_fetch.failures;
            return;
        }
        Log::Info(ended.WasHere() ? "文件已更新完毕 " : "下载成功！ ", ended.address);
        Log::Info("文件存储地址是：", ended.file);
        ++m_fetch.stored;
        if (m_fetch.onStored) m_fetch.onStored();
    }

    BundleFetch& m_fetch;
    size_t m_next = 0; // in the list
    std::vector<Fetching> m_running;
    std::vector<DownLoadData> m_postponed;
};
}

std::string InAddress(std::string_view name) {
    std::vector<std::string> parts;
    for (const std::string_view part : StringPlus::SplitPath(name)) parts.push_back(UrlEncode(part));
    return StringPlus::Combine(parts);
}

std::optional<SignedManifest> TakeManifest(const WebRequest& manifest, const WebRequest& signature,
                                           const std::optional<Hash128>& version) {
    try {
        for (const WebRequest* answer : {&manifest, &signature})
            if (!answer->Error().empty()) throw std::runtime_error(Str(answer->Address(), " ", answer->Error()));
        SignedManifest offered(manifest.Body(), signature.Body());
        const auto listed = offered.manifest.bundles.find(ContentVersion::BundleName);
        if (version && (listed == offered.manifest.bundles.end() || listed->second.hash != *version))
            throw std::runtime_error("the server's version belongs to another list of bundles");
        return offered;
    } catch (const std::exception& failure) {
        Log::Error("MD5 DownLoad Error ", failure.what());
        return std::nullopt;
    }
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
    FetchQueue queue(*fetch);
    RealTime::Share share(FrameShare);
    while (!queue.IsOver()) {
        queue.Begin();
        if (share.IsSpent()) {
            co_await NextFrame();
            share = RealTime::Share(FrameShare);
        } else {
            Web::Poll(0.001f);
        }
        queue.TakeEnded();
        if (fetch->failures > 0 && !fetch->goesOnAfterFailures) co_return;
        queue.SpareMemory();
    }
    if (fetch->stored == 0) co_return;
    // One sync for all files: a sync for each takes ten times as long, and minutes on a busy disk.
    std::future<void> synced = std::async(std::launch::async, Files::Sync, PathTool::GetAssetsBundlePersistentPath());
    co_await Until([&] { return RealTime::HasEnded(synced); });
    synced.get();
}
