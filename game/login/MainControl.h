#pragma once
#include "engine/object/Component.h"

/// Hears of the platform's login on the phone, and exchanges the platform's token for the game's.
class MainControl : public Component {
public:
    /// The phone calls it by name, with a `SdkJsonClass`.
    void OnTarquellAndroidCallback(const std::string& jsonstr);

private:
    void OnCreate() override;
    static Routine Post(std::string token);
};
