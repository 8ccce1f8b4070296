#include "client/data/InterfaceJumpManage.h"
#include "client/tables/DataBasePlus.h"

std::optional<client_windowCSVData> InterfaceJumpManage::GetWindow(std::string_view name) const {
    const std::string wanted = Lower(name);
    for (const client_windowCSVData& row : DataBasePlus::GetDicInt<client_windowCSVData>())
        if (Lower(row.E_name) == wanted) return row;
    return std::nullopt;
}
