#pragma once
#include "engine/assets/BundleManifest.h"
#include "engine/object/Component.h"
#include "spare/toolbox/bundles/BundleGroup.h"
#include "spare/toolbox/bundles/VersionClass.h"

/// Another way to update: version texts that list single files, and assets out of the bundles among these. It keeps
/// everything in the persistent folder itself. The publisher has signed both the texts and the list of bundles.
class HotUpdateManagerQz : public Component {
public:
    std::string downLoadUrl; // of the server's version text; its files lie beside it
    VersionClass localVersion, serverVersion;
    std::vector<ResQz> needDownLoadRes;
    bool needUpdate = false;
    bool downLoadComplete = false; // everything is up to date, or was at some time

    /// Fetches the server's version text, and then every file that differs, side by side. They take their places once
    /// all are here. A check that still runs is given up.
    void CheekVersion() { DownLoadVersionFile(downLoadUrl); }
    void DownLoadVersionFile(const std::string& url);

    // Version texts of the files that came with the game, for developers.
    static void GenLocalFile() { GenVersionTxtFile("/TestRes/localVersion.txt"); }
    static void GenSeverFile() { GenVersionTxtFile("/TestRes/serverVersion.txt"); }
    static void GenVersionTxtFile(const std::string& name);
    static std::string GetMD5HashFromFile(const std::string& fileName);

    /// Which bundle each resource lies in, from "BundleResList.txt" in the game's folder.
    void ParseResBundleFile();
    /// Which bundles need which.
    void InitAb();
    /// The asset of that name from its bundle, with what that one needs; none when it is of another kind. Throws for an
    /// unknown name.
    template<class T> std::shared_ptr<T> GetRes(const std::string& resName) {
        OpenWithDependencies(resName);
        return m_bundles.Find<T>(resName);
    }
    /// Opens all bundles of the manifest that lie in a folder, and tells in the log what they hold. For developers.
    void LoadResCache(const std::string& folder);
    std::map<std::string, std::shared_ptr<const Bundle>> resBundleDic; // by what they hold

private:
    void OnCreate() override;
    Routine StartDownLoadVersion(std::string url);
    Routine StartDownLoadFile(std::string url, ResQz wanted);
    void NeedUpdate();
    void GetNeedLoadRes();
    void UseServerVersion();
    void OpenWithDependencies(const std::string& resName);
    void LoadAbByAbName(const std::string& abBundleName);

    size_t m_downLoadFileNum = 0; // files that are done
    std::map<std::string, std::string> m_resBunDic;
    BundleManifest m_manifest;
    BundleGroup m_bundles;
};
