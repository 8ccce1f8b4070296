#pragma once
#include "client/events/Callbacks.h"
#include "client/files/LoadState.h"
#include "engine/object/Describe.h"
#include <string>

/// What an update reports. All but the last three end it.
enum class HotUpdateStatusEnum {
    NoUpdate = 0,              // the game may go on
    NeedUpdateApplication = 1, // only a new installation helps
    VersionFileDownLoadFail = 2,
    Md5FileDownLoadFail = 3,
    UpdateFail = 4,
    UpdateSuccess = 5,
    DownLoadingVersionFile = 6,
    DownLoadingManifestFile = 7,
    Updating = 8
};
DESCRIBE_ENUM(HotUpdateStatusEnum, NoUpdate, NeedUpdateApplication, VersionFileDownLoadFail, Md5FileDownLoadFail,
              UpdateFail, UpdateSuccess, DownLoadingVersionFile, DownLoadingManifestFile, Updating)

/// One report of an update.
struct HotUpdateStatusInfo {
    HotUpdateStatusEnum m_status;
    std::shared_ptr<const LoadState> m_loadState; // of the whole update; it keeps changing while the update runs
    bool isFailed = false;
};
using HotUpdateCallBack = CallBack<const HotUpdateStatusInfo&>;

/// Brings the content of an installed game up to what a server has, without a new installation: compares versions, then
/// fetches the bundles that differ. Wherever it is cut off, the next update goes on from there.
class HotUpdateManager {
public:
    /// Begins at once and reports every step. An update that still runs is stopped.
    static void StartHotUpdate(const std::string& hotUpdateURL, HotUpdateCallBack callBack);

    /// At every start, before anything is loaded from bundles: what was fetched gives way to an installation that is as
    /// new. False when there was nothing to compare.
    static bool CheckLocalVersion();

    /// Such as "1.0", as it was when it was first asked for or when the last update began.
    static std::string GetHotUpdateVersion();
};
