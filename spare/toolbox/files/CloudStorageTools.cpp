#include "spare/toolbox/files/CloudStorageTools.h"
#include "client/data/ConfigManager.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"

namespace {
constexpr std::string_view Bucket = "tzv-media";

WebAsk Ask(std::string_view path) {
    const auto setting = [](std::string_view key) {
        return ConfigManager::GetData("CloudStorageConfig", key).m_content;
    };
    return {.address = Str(setting("endpoint"), "/", Bucket, path),
            .accessKey = Str(setting("accessKeyId"), ":", setting("accessKeySecret")),
            .signing = setting("signing")};
}

Routine Send(std::function<WebAsk()> makeAsk, std::string failure, CallBack<std::string> callback) {
    try {
        const std::shared_ptr<WebRequest> answer = co_await Web::Send(makeAsk(), 4'000'000);
        if (!answer->Error().empty()) throw std::runtime_error(answer->Error());
        callback(answer->Body());
    } catch (const std::exception& problem) {
        Log::Error(failure, problem.what());
    }
}

/// What stands between these tags of an XML text, each time.
std::vector<std::string> Tagged(std::string_view xml, std::string_view open, std::string_view close) {
    std::vector<std::string> found;
    for (size_t at = 0; (at = xml.find(open, at)) != xml.npos;) {
        at += open.size();
        found.emplace_back(xml.substr(at, xml.find(close, at) - at));
    }
    return found;
}
}

void CloudStorageTools::UploadTest() { PutObjWithString("Quillmere.txt", "This is a test of the cloud storage."); }

void CloudStorageTools::PutObjWithString(const std::string& fileName, std::string content) {
    const auto ask = [fileName, content = std::move(content)] {
        WebAsk put = Ask("/" + UrlEncode(fileName));
        put.replaces = true;
        put.body = content;
        put.contentType = "text/plain";
        return put;
    };
    StagelBehaviourRuntime::Instance().StartRoutine(
        Send(ask, "字符串数据上传错误：", [](const std::string&) { Log::Info("文件上传成功"); }));
}

void CloudStorageTools::GetFileList(CallBack<std::vector<std::string>> callback) {
    const auto tell = [callback = std::move(callback)](const std::string& answer) {
        std::vector<std::string> names = Tagged(answer, "<Key>", "</Key>");
        std::erase_if(names, [](const std::string& name) { return name.find('/') != name.npos; });
        callback(std::move(names));
    };
    StagelBehaviourRuntime::Instance().StartRoutine(Send([] { return Ask(""); }, "the cloud storage: ", tell));
}

void CloudStorageTools::DownloadTest() {
    GetFileList([](const std::vector<std::string>& names) {
        for (const std::string& name : names) Log::Info(name);
    });
}
