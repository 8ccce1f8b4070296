#pragma once
#include "engine/object/Routine.h"
#include "spare/toolbox/files/FrameworkExtension.h"

/// Packs folders into zip archives. What fails throws.
class ToolZip {
public:
    /// Without notes of the tools: files ending in ".meta" or ".manifest".
    static void Compress(const std::string& sourceDirPath, const std::string& targetFile);
    /// Over existing files. An entry that would lie outside the folder ends it.
    static Routine Decompress(std::string sourceFile, std::string targetPath);

    /// Told after every entry: the part that is done.
    static GameAction<float>& OnDecompress();
};
