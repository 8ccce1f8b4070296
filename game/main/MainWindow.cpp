#include "client/ui/UIManagerExpand.h"
#include "client/ui/UIWindowBase.h"

namespace {
/// The main screen as it once was. Only scripts and developers open it; what its buttons do stands in its template.
class MainWindow : public UIWindowBase {
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
};
COMPONENT(MainWindow)
}
