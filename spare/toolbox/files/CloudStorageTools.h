#pragma once
#include "client/events/Callbacks.h"
#include <string>
#include <vector>

/// Tries the cloud storage that films and pictures come from, for the developers' buttons. The config
/// "CloudStorageConfig" gives "endpoint", "signing", "accessKeyId" and "accessKeySecret"; without it every try is
/// logged as a failure.
class CloudStorageTools {
public:
    static void UploadTest();
    static void PutObjWithString(const std::string& fileName, std::string content);
    /// The names of all files that lie in no folder; none after a failure.
    static void GetFileList(CallBack<std::vector<std::string>> callback);
    /// Logs them.
    static void DownloadTest();
};
