// sources: client/data/DataTable.cpp client/tables/StringPlus.cpp client/values/ParseTool.cpp engine/device/Files.cpp
// sources: engine/object/Math.cpp engine/object/Value.cpp
// libraries: yaml-cpp
#include "client/data/DataTable.h"
#include "engine/device/Files.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Files::Write("corpus/table", "key\tcount\tat\tgrid\r\ntype\tInt\tVector2\tIntArray[,]|Season&Prefab\r\n"
                                 "default\t7\r\nnote\thow many\r\nmoon\t\t1,2\t1,2|3\r\nsun\t3\t0,0\t\t");
    return 0;
}

namespace {
template<class Get> void Try(Get get) {
    try {
        get();
    } catch (const std::runtime_error&) {
    }
}
}

/// Every cell of a table that can be read spells a value of the wanted kind, or says that it doesn't.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    Try([&] {
        const auto table = DataTable::Analysis({reinterpret_cast<const char*>(bytes), size});
        for (const std::string& id : table->TableIDs)
            for (const std::string& column : table->TableKeys) {
                const SingleData* const row = table->GetLineFromKey(id);
                if (!row || row->m_SingleDataKey != id) __builtin_trap();
                Try([&] { row->Get<int32_t>(column); });
                Try([&] { row->Get<Vec3>(column); });
                Try([&] { row->Get<std::vector<float>>(column); });
                Try([&] { row->GetArray(column); });
            }
    });
    return 0;
}
