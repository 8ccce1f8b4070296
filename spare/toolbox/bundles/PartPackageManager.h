#pragma once
#include "engine/object/Routine.h"

/// Brings the rest of the content to a game that was installed with a part of it: once in an installation's life.
class PartPackageManager {
public:
    /// Begins to fetch, unless it does so already or all is there. After a failure the next call goes on.
    static void Init();
    /// Whether everything has been fetched.
    static bool CheckNeedDownLoadPartPackage();

private:
    static Routine DownLoadFile();
};
