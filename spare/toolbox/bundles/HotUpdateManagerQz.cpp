#include "spare/toolbox/bundles/HotUpdateManagerQz.h"
#include "client/assets/Publisher.h"
#include "client/data/ConfigManager.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/update/BundleFetcher.h"
#include "client/values/JsonTool.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/object/Value.h"
#include "spare/toolbox/files/FileTool.h"
#include <filesystem>

namespace {
std::string InPersistent(std::string_view name) { return Str(Folders::Persistent(), "/", name); }
std::string LocalVersionFile() { return InPersistent("localVersion.txt"); }
std::string ServerVersionFile() { return InPersistent("serverVersion.txt"); }

VersionClass ParseVersion(std::string_view text) { return ReadAs<VersionClass>(ParseJson(text)); }

/// Where a fetched file waits until all are here; none for a name that no file may have.
std::optional<std::string> WaitingFile(const ResQz& file) {
    const std::string name = Str(FileTool::GetFileNameByPath(file.bundleName), ".", file.md5);
    return Files::StaysInside(name) ? std::optional(InPersistent(name)) : std::nullopt;
}

/// Everything that the version text lists takes its place. Also before files are read: the game may have ended in the
/// midst of this.
void PlaceFetchedFiles() {
    const std::optional<std::string> text = Files::Read(LocalVersionFile());
    if (!text) return;
    for (const auto& [name, file] : ParseVersion(*text).resDic)
        if (const auto waiting = WaitingFile(file); waiting && Files::Exists(*waiting))
            std::filesystem::rename(*waiting, InPersistent(FileTool::GetFileNameByPath(file.bundleName)));
}

/// False, after a line in the log, when there is no such file.
bool ReadVersion(const std::string& path, std::string_view whose, std::string_view missing, VersionClass& version) {
    const std::optional<std::string> text = Files::Read(path);
    if (text) {
        version = ParseVersion(*text);
        return true;
    }
    Log::Info(whose, path);
    Log::Error(missing);
    return false;
}
}

void HotUpdateManagerQz::OnCreate() { downLoadUrl = URLManager::GetURL("VersionTextURL").value_or(""); }

void HotUpdateManagerQz::DownLoadVersionFile(const std::string& url) {
    StopRoutines();
    needDownLoadRes.clear();
    m_downLoadFileNum = 0;
    StartRoutine(StartDownLoadVersion(url));
}

Routine HotUpdateManagerQz::StartDownLoadVersion(std::string url) {
    const std::shared_ptr<WebRequest> answer = Web::Get(url, LongestManifest),
                                      signature = Web::Get(Publisher::SignatureOf(url), LongestSignature);
    co_await answer;
    co_await signature;
    if (!answer->Error().empty()) {
        Log::Error("网络错误： ", url, " ", answer->Error());
        co_return;
    }
    Log::Info(answer->Body());
    Publisher::Check(answer->Body(), signature->Body());
    ParseVersion(answer->Body()); // what is none is not stored
    if (!ResourceIOTool::CreateFile(ServerVersionFile(), answer->Body())) co_return;

    NeedUpdate();
    Log::Info("判断是否需要更新：", needUpdate ? "True" : "False");
    Log::Info("判断完毕");
    if (!needUpdate) {
        downLoadComplete = true;
        co_return;
    }
    Log::Info("需要下载。。。。");
    GetNeedLoadRes();
    if (needDownLoadRes.empty()) UseServerVersion();
    for (const ResQz& file : needDownLoadRes) {
        const std::string address = Str(FileTool::GetUpperPath(url), "/", InAddress(file.bundleName));
        StartRoutine(StartDownLoadFile(address, file));
        Log::Warning(address);
    }
    Log::Info("下载完毕。。。。。");
}

void HotUpdateManagerQz::NeedUpdate() {
    if (ReadVersion(LocalVersionFile(), "本地：", "本地配置文件不存在", localVersion) &&
        ReadVersion(ServerVersionFile(), "服务器：", "服务器配置文件不存在", serverVersion))
        needUpdate |= localVersion.versionNum < serverVersion.versionNum;
}

void HotUpdateManagerQz::GetNeedLoadRes() {
    for (const auto& [name, file] : serverVersion.resDic) {
        const ResQz* known = JsonTool::Find(localVersion.resDic, name);
        if (!known || known->md5 != file.md5) needDownLoadRes.push_back(file);
    }
}

Routine HotUpdateManagerQz::StartDownLoadFile(std::string url, ResQz wanted) {
    const std::optional<std::string> file = WaitingFile(wanted);
    if (!file) {
        Log::Error("网络错误： ", url, " no file may have this name");
        co_return;
    }
    const auto isWanted = [&](const std::string& bytes) { return Hash128::Of(bytes).Text() == wanted.md5; };
    if (!isWanted(Files::Read(*file).value_or(""))) { // else it has waited since an update that was cut off
        const std::shared_ptr<WebRequest> answer = Web::Get(url, LongestBundle);
        co_await answer;
        std::string problem = answer->Error();
        if (problem.empty() && !isWanted(answer->Body())) problem = "this is not the listed file";
        if (!problem.empty()) {
            Log::Error("网络错误： ", url, " ", problem);
            co_return;
        }
        if (!ResourceIOTool::CreateFile(*file, answer->Body())) co_return;
    }
    if (++m_downLoadFileNum == needDownLoadRes.size()) UseServerVersion();
}

void HotUpdateManagerQz::UseServerVersion() {
    std::filesystem::rename(ServerVersionFile(), LocalVersionFile());
    PlaceFetchedFiles();
    m_downLoadFileNum = 0;
    downLoadComplete = true;
}

void HotUpdateManagerQz::GenVersionTxtFile(const std::string& name) {
    VersionClass version{.versionNum = 2, .resDic = {}};
    const std::string folder = PathTool::GetPath(ResLoadLocation::Streaming);
    for (const std::string& file : Files::List(folder))
        version.resDic.emplace_back(file, ResQz{file, GetMD5HashFromFile(folder + file)});
    Files::Write(Folders::Package() + name, WriteJson(ToValue(version)));
    Log::Info("文件生成成功~");
}

std::string HotUpdateManagerQz::GetMD5HashFromFile(const std::string& fileName) {
    try {
        return Hash128::Of(Files::ReadExisting(fileName)).Text();
    } catch (const std::exception& failure) {
        throw std::runtime_error(Str("GetMD5HashFromFile() fail,error:", failure.what()));
    }
}

void HotUpdateManagerQz::ParseResBundleFile() {
    Read(ParseJson(ResourceIOTool::ReadStringByFile(Folders::Package() + "/BundleResList.txt")), m_resBunDic);
}

void HotUpdateManagerQz::InitAb() {
    PlaceFetchedFiles();
    m_manifest = SignedManifest::Open(InPersistent(BundleManifest::BundleName)).manifest;
}

void HotUpdateManagerQz::OpenWithDependencies(const std::string& resName) {
    const auto bundle = m_resBunDic.find(resName);
    if (bundle == m_resBunDic.end()) throw std::runtime_error("no bundle is listed for " + resName);
    if (!m_bundles.Has(bundle->second)) LoadAbByAbName(bundle->second);
}

void HotUpdateManagerQz::LoadAbByAbName(const std::string& abBundleName) {
    const auto listed = m_manifest.bundles.find(abBundleName);
    if (listed == m_manifest.bundles.end()) throw std::runtime_error("no bundle is listed as " + abBundleName);
    m_bundles.Add(abBundleName, Bundle::Open(InPersistent(abBundleName), listed->second.hash));
    for (const std::string& needed : listed->second.dependencies)
        if (!m_bundles.Has(needed)) LoadAbByAbName(needed);
}

void HotUpdateManagerQz::LoadResCache(const std::string& folder) {
    InitAb();
    Log::Info(m_manifest.bundles.size());
    std::map<std::string, std::string> names;
    for (const auto& [name, entry] : m_manifest.bundles) {
        if (!Files::Exists(folder + "/" + name)) continue;
        const std::shared_ptr<const Bundle> bundle = Bundle::Open(folder + "/" + name);
        Log::Info("可以加载到");
        for (const std::string& path : bundle->Paths()) {
            const std::string asset(AssetPath(path).name);
            resBundleDic[asset] = bundle;
            names[asset] = name;
        }
    }
    Log::Info("资源数量是：", resBundleDic.size());
    for (const auto& [asset, name] : names) Log::Info("资源名字是：", name);
}
