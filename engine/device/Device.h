#pragma once
#include <cstdint>
#include <string>

/// What the game asks about the machine it runs on.
struct DeviceFacts {
    std::string productName = "Game", version = "1.0"; // the game's main program says them

    std::string platform;          // "Android", "IPhonePlayer", "LinuxPlayer" …
    std::string name, model, type; // type: "Handheld" or "Desktop"
    std::string operatingSystem;   // the text up to its first blank is the system's name
    std::string language;          // "ChineseSimplified", "English", "Unknown" …
    std::string processor;
    int processorCount = 1, processorFrequency = 0; // MHz
    int memorySize = 0;                             // MB

    // Set by the code that opens the drawing context.
    std::string graphicsName, graphicsVendor, graphicsVersion;
    int graphicsMemorySize = 0; // MB; 0 when the driver does not tell
    int maxTextureSize = 0;     // pixels

    /// What draws, and how much its shaders can do: 35 is OpenGL ES 3.
    std::string GraphicsApi() const { return graphicsVersion.empty() ? "Null" : "OpenGLES3"; }
    int ShaderLevel() const { return graphicsVersion.empty() ? 0 : 35; }

    bool IsMobile() const { return platform == "Android" || platform == "IPhonePlayer"; }
};

/// In bytes, at this moment.
struct MemoryFacts {
    int64_t total = 0, free = 0, used = 0; // of the machine; what can be had without harm counts as free
    int64_t game = 0;                      // what this program takes of it
    int64_t heap = 0, heapUsed = 0;        // of that, for its own objects: taken, and in use
};

/// How the device reaches the internet.
enum class Reachability { None = 0, Carrier = 1, LocalNetwork = 2 };

/// The machine that the game runs on.
class Device {
public:
    /// Read once. After that the start of the program, or a test, may change the values. The options "platform" and
    /// "language" go before what is found.
    static DeviceFacts& Facts();
    /// Stable over all runs. It opens a guest's account, so only the servers may hear it.
    static std::string UniqueId();
    /// The part of it that may be seen, in logs and by developers.
    static std::string ShortId() { return UniqueId().substr(0, 8); }
    static MemoryFacts Memory();
    /// The option "network" (0, 1, 2) goes before what is found.
    static Reachability Network();
};
