#pragma once
#include "engine/object/Scenode.h"
#include "game/badges/RedDotManage.h"
#include <vector>

class Button;

/// The ways into the game's parts on a main screen. A button's name says what can put a dot on it and which window it
/// leads to, "MailEntry_btn_15"; its template has the dot, "RedDot", and a "lock_img" for as long as it is locked.
class EntryButtons {
public:
    /// Takes all that stand below the object.
    void Init(Scenode& root);
    /// Shows what is locked and where something waits.
    void Refresh();
    /// They rise into their places, one after the other.
    void Animation() const;

private:
    struct Entry {
        Ref<Button> button;
        Vec2 place;
        int window;
        std::optional<MainInterfaceRPEntry> cause;
    };

    std::vector<Entry> m_entries;
};
