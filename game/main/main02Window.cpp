#include "game/main/main02Window.h"
#include "client/ui/Screen.h"
#include "game/main/EntryButtons.h"

namespace {
struct UImain02BG : UIBaseBG {};
struct UImain02Root : UIBaseRoot {};

class main02View : public UIBaseView<UImain02BG, UImain02Root, main02Ctrl, UIBaseModel> {
    void OnUIInitCompleted() override { m_entries.Init(Root().GObj()); }
    void OnShow() override { m_entries.Animation(); }
    void OnRefresh() override { m_entries.Refresh(); }

    EntryButtons m_entries;
};
}

class main02Ctrl : public ScreenCtrl<UIBaseModel, main02View> {};
SCREEN(main02Window)
