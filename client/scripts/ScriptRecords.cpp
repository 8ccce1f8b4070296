#include "client/scripts/ScriptRecords.h"
#include "message/proto/hero_message_desc.pb.h"

void ReadRecord(const StringPlusData& record, proto::HeroQualityUpInfo& info) {
    info.set_uuid(StringPlus::TByString<int64_t>(record.GetValue("uuid")));
    info.clear_resuuids();
    for (const int64_t uuid : StringPlus::ListByString<int64_t>(record.GetValue("resUuids"))) info.add_resuuids(uuid);
}
