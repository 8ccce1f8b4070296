#include "client/ui/UIManagerExpand.h"
#include "client/ui/UIWindowBase.h"

namespace {
/// The game's name over the dark sea.
class LogoWindow : public UIWindowBase {
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
};
COMPONENT(LogoWindow)
}
