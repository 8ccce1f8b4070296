// messages: writes EditorTxt/SendList.txt and EditorTxt/NetMessageType.txt where it is started.
#include "tools/messages/NetProtoBufClass.h"
#include <cstdio>
#include <exception>

int main() {
    try {
        NetProtoBufClass::GetTypes();
        NetProtoBufClass::GetNetMessageType();
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "error: %s\n", failure.what());
        return 1;
    }
}
