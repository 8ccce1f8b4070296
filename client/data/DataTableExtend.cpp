#include "client/data/DataTableExtend.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"

namespace {
using TextCallBack = CallBack<std::string, std::optional<std::string>>;

constexpr size_t LongestTable = 4'000'000;

Routine DownLoad(std::string url, TextCallBack callback) {
    const std::shared_ptr<WebRequest> answer = co_await Web::Get(url, LongestTable);
    if (answer->Error().empty()) {
        callback(answer->Body(), std::nullopt);
        co_return;
    }
    Log::Error("下载数据失败URL:", url, "\n error:", answer->Error());
    callback("", answer->Error());
}
}

void DataTableExtend::DownLoadText(std::string url, TextCallBack callback) {
    if (!url.empty()) {
        StagelBehaviourRuntime::Instance().StartRoutine(DownLoad(std::move(url), std::move(callback)));
        return;
    }
    Log::Error("下载数据失败URL is null");
    callback("", "url is null");
}
