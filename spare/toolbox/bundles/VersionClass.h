#pragma once
#include "engine/object/Describe.h"
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

/// A file of a version, with the MD5 of its bytes in 32 small digits.
struct ResQz {
    std::string bundleName;
    std::string md5;
};
DESCRIBE(ResQz, bundleName, md5)

/// A version text: the number of a version, and its files by name.
struct VersionClass {
    int32_t versionNum = 0;
    std::vector<std::pair<std::string, ResQz>> resDic;
};
DESCRIBE(VersionClass, versionNum, resDic)
