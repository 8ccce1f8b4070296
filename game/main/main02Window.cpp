#include "game/main/main02Window.h"
#include "client/ui/Screen.h"
#include "game/badges/BadgeEvents.h"
#include "game/main/EntryButtons.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/func_message_desc.pb.h"

namespace {
struct UImain02BG : UIBaseBG {};
struct UImain02Root : UIBaseRoot {};
struct main02Model : UIBaseModel {
    Received<proto::GCFuncListBuf> functions{this};
};

class main02View : public UIBaseView<UImain02BG, UImain02Root, main02Ctrl, main02Model> {
    void OnUIInitCompleted() override { m_entries.Init(Root().GObj()); }
    void OnShow() override { m_entries.Animation(); }
    void OnRefresh() override { m_entries.Refresh(); }

    EntryButtons m_entries;
};
}

class main02Ctrl : public ScreenCtrl<main02Model, main02View> {
    void OnInit() override { RefreshOn(OP_MAINBTN_UPDATE, OP_GET_RED_POINT, OP_GET_RED_POINT_UPDATE); }
};
SCREEN(main02Window)
