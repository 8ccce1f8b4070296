#pragma once
#include "client/platform/phone/LoopbackPhone.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Launch.h"

/// The game runs on a phone whose platform knows the player, from the next `Restart` on.
class OnAPhone {
public:
    explicit OnAPhone(const std::string& platform = "LinuxPlayer", const std::string& channel = "") {
        Launch::SetOption("phone", m_folder);
        Device::Facts().platform = platform;
        Files::Write(m_folder + "/Channel.properties", channel);
    }
    ~OnAPhone() {
        Launch::SetOption("phone", std::nullopt);
        Device::Facts().platform = m_platform;
    }
    void Script(const std::string& json) const { Files::Write(m_folder + "/script.json", json); }
    LoopbackPhone::Books Books() const { return LoopbackPhone::ReadBooks(m_folder); }

private:
    const std::string m_folder = Folders::Persistent() + "/phone", m_platform = Device::Facts().platform;
};
