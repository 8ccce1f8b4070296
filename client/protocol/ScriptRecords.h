#pragma once
#include "client/tables/StringPlusData.h"
#include "message/proto/hero_message_desc.pb.h"

// How `DataBasePlus::GetList` makes records of messages from those that scripts hand over: by the names of the fields.

/// Several heroes are joined by '&', as in the cells of tables.
inline void ReadRecord(const StringPlusData& record, proto::HeroQualityUpInfo& info) {
    info.set_uuid(StringPlus::TByString<int64_t>(record.GetValue("uuid")));
    info.clear_resuuids();
    for (const int64_t uuid : StringPlus::ListByString<int64_t>(record.GetValue("resUuids"))) info.add_resuuids(uuid);
}
