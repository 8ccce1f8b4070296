#include "client/ui/ExpectedControls.h"
#include "client/ui/UIManager.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "game/heroes/CharacterManager.h"
#include "tests/tour/Tour.h"

// Only the sanitizers judge here: whatever number a server says, nothing overflows, and nothing is read that isn't
// there.
TOUR(NumbersBeyondAllBoundsBreakNothing) {
    i.Expect(""); // whatever the game says of it
    i.Enter([](practice::Player& me) { WinMissions(me, 10209); });
    i.network.server.trouble.absurd = 100;
    for (int round = 0; round < 3; ++round) {
        i.network.Break(); // and the whole scene is told again
        i.Wait(2);
        CharacterManager::Instance().m_showList = CharacterManager::GetCharacterList();
        for (const std::string& name : ExpectedControls::Names()) {
            if (!Assets::Load<Template>(name)->Tree().Get<UIWindowBase>()) continue;
            const Ref<UIWindowBase> window = UIManager::OpenUIWindow(name);
            i.Wait(0.2f);
            if (UIManager::GetIsExits(window)) UIManager::CloseUIWindow(window, false);
        }
    }
}
