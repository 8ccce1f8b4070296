#include "game/main/EntryButtons.h"
#include "client/motion/AnimSystem.h"
#include "client/tables/StringPlus.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/object/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/main/InterfaceJump.h"
#include "game/player/MainFuncLockManager.h"

namespace {
using Locks = MainFuncLockManager;

bool IsOpen(int window) {
    const std::optional<int> button = Locks::GetButtonId(window);
    return !button || Locks::ChenckButtonState(*button);
}
Locks::Locked LockedLook(int window) { return Locks::ChenckButton(Locks::GetButtonId(window).value_or(0)); }

void SetActive(const Scenode& node, std::string_view child, bool active) {
    if (const Ref<Scenode> found = node.Find(child)) found->SetActive(active);
}
/// What the button is known by: an icon on it, or its own picture.
Image& IconOf(const Scenode& node) {
    const Ref<Scenode> icon = node.Find("icon_img");
    return *(icon ? *icon : node).Get<Image>();
}
}

void EntryButtons::Init(Scenode& root) {
    for (const Ref<Button>& button : root.GetInChildren<Button>(true)) {
        const std::string& name = button->Node().Name();
        const auto parts = StringPlus::SplitDelimiter('_', name);
        const auto cause = EnumByName<MainInterfaceRPEntry>(parts.front());
        const std::optional<int> window = ParseNumber<int>(parts.back());
        if (!window) {
            if (cause) Log::Error("the button ", name, " leads nowhere");
            continue;
        }
        button->AddListenerOne([window = *window] { InterfaceJump::JumpUI(window); });
        m_entries.push_back({button, UIRect::Of(button->Node())->AnchoredPosition(), *window, cause});
    }
}

void EntryButtons::Refresh() {
    for (const auto& [button, place, window, cause] : m_entries) {
        Scenode& node = button->Node();
        const bool isOpen = IsOpen(window);
        node.SetActive(isOpen || LockedLook(window) != Locks::Locked::Hidden);
        (isOpen ? CommonUtil::ImageColor : CommonUtil::ImageGray)(IconOf(node));
        SetActive(node, "lock_img", !isOpen);
        if (cause) SetActive(node, "RedDot", isOpen && RedDotManage::CheckRedPointStatus(*cause));
    }
}

void EntryButtons::Animation() const {
    float delay = 0;
    for (const Entry& entry : m_entries) {
        AnimSystem::WixelMove({.target = entry.button->Node(),
                               .from = Vec3{entry.place - Vec2(0, 10), 0},
                               .to = Vec3{entry.place, 0},
                               .time = 0.2f,
                               .delay = delay});
        delay += 0.05f;
    }
}
