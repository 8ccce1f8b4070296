#pragma once
#include <string>
#include <vector>

namespace google::protobuf {
class Descriptor;
}

/// Makes source texts out of the message classes, in the folder "EditorTxt".
class NetProtoBufClass {
public:
    /// Methods that fill and send a message, one for each that goes to the server: "SendList.txt".
    static void GetTypes();
    /// A script's table of all message names and numbers: "NetMessageType.txt".
    static void GetNetMessageType();

    using Lines = std::vector<std::string>;
    static Lines GetSendList(const google::protobuf::Descriptor& message);
    static Lines MessageTable();
};
