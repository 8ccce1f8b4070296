#include "client/net/HTTPTool.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"

namespace {
Routine Upload(std::string url, std::string file, CallBack<std::string> callBack) {
    Log::Info("Upload_Request ", url);
    const std::shared_ptr<WebRequest> request =
        Web::Send({.address = url, .isPublic = true, .uploadPath = file}, 10'000);
    co_await request;
    const std::string& answer = request->Body();
    std::string text = file + (answer == "ok" ? "上传完成 " : "上传失败 ") + answer;
    if (!request->Error().empty()) text = "上传失败 \n" + request->Error();
    Log::Info(text);
    callBack(text);
}
}

void HTTPTool::Upload_Request_Thread(const std::string& url, const std::string& file, CallBack<std::string> callBack) {
    StagelBehaviourRuntime::Instance().StartRoutine(Upload(url, file, std::move(callBack)));
}
