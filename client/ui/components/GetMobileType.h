#pragma once
#include "client/app/Singleton.h"

struct client_adaptationCSVData;

/// What the table "client_adaptation" says of the device's screen: how far to stay away from its notch, and where the
/// camera of the main screen stands. The screen is measured once, at the start.
class GetMobileType : public Singleton<GetMobileType> {
public:
    int GetTargetSize() const;
    int GetOffsetX() const;
    int GetOffsetZ() const;
    static const std::string& CurrentDeviceModel();

private:
    void OnInit() override;
    int Choose(int client_adaptationCSVData::*column, int otherwise) const;

    int m_width = 0, m_height = 0;
    float m_radio = 0; // width to height, with two decimals
};
