#include "message/proto/redpoint_message_desc.pb.h"
#include "practice/Feature.h"

using namespace proto;

namespace practice {
namespace {
// Clients draw the marks once both have come.
void ListMarks(Player&, GCRedPointListBuf&) {}
void UpdateMarks(Player&, GCRedPointUpdateBuf&) {}

const Feature s_redPoints{ListMarks, UpdateMarks};
}
}
