#pragma once
#include "engine/assets/Asset.h"

/// A sound: music, a voice, an effect. Its file stays packed; what is short is unpacked when it is first heard, and the
/// rest while it plays.
class AudioClip : public Asset {
public:
    /// Throws for a broken file.
    explicit AudioClip(std::shared_ptr<const std::string> file);
    /// In seconds.
    float Length() const { return m_length; }
    size_t MemorySize() const override { return m_file->size(); }

    // For devices.
    const std::shared_ptr<const std::string>& File() const { return m_file; }
    /// What a device keeps for the clip, and frees with it.
    struct DeviceData {
        virtual ~DeviceData() = default;
    };
    std::unique_ptr<DeviceData> deviceData;

private:
    std::shared_ptr<const std::string> m_file;
    float m_length;
};
