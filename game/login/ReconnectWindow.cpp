#include "client/ui/FadingWindow.h"
#include "client/ui/UIManagerExpand.h"

namespace {
/// Covers everything while scripts look for a way back to the server. A break that is over at once is hardly seen.
class ReconnectWindow : public FadingWindow {
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
};
COMPONENT(ReconnectWindow)
}
