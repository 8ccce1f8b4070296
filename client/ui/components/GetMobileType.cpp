#include "client/ui/components/GetMobileType.h"
#include "client/tables/DataBasePlus.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/object/Log.h"
#include "tables/client_adaptation.h"

void GetMobileType::OnInit() {
    m_width = Screen::Facts().width;
    m_height = Screen::Facts().height;
    const float ratio = static_cast<float>(m_width) / static_cast<float>(m_height);
    m_radio = static_cast<float>(std::nearbyint(ratio * 100.0) / 100);
    Log::Warning(m_height, "......", m_width, "......", m_radio);
}

/// From the first row that fits, by ratio or by size. Asked anew each time: an update may bring another table.
int GetMobileType::Choose(int client_adaptationCSVData::*column, int otherwise) const {
    const auto isSame = [](float a, float b) { return std::abs(a - b) < 0.001f; }; // tables round their floats
    for (const client_adaptationCSVData& row : DataBasePlus::GetDicData<client_adaptationCSVData>())
        if (row.A_scale != 0 ? isSame(row.A_scale, m_radio) : row.I_pos_x == m_width && row.I_pos_y == m_height)
            return row.*column;
    return otherwise;
}

int GetMobileType::GetTargetSize() const { return Choose(&client_adaptationCSVData::target_size, 0); }
int GetMobileType::GetOffsetX() const { return Choose(&client_adaptationCSVData::UIcameraX, -45); }
int GetMobileType::GetOffsetZ() const { return Choose(&client_adaptationCSVData::UIcameraZ, -990); }
const std::string& GetMobileType::CurrentDeviceModel() { return Device::Facts().model; }
