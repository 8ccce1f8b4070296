#include "game/rewards/RewardRow.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/rewards/ItemDetailWindow.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

void RewardRow::Init(Ref<ScrollView> view) {
    m_heroes.Init(view);
    m_things.Init(view);
}

void RewardRow::Show(const RewardInfo& reward) {
    const std::string message = reward.SerializeAsString();
    if (std::exchange(m_shown, message) == message) return; // the player may have scrolled it
    m_heroes.RefreshChile = [&reward](UIReward_card& cell, int index) { Fill(cell, reward.herorewardlist(index)); };
    m_things.RefreshChile = [&reward](UIReward_item& cell, int index) { Fill(cell, reward, index); };
    m_heroes.SetCount(reward.herorewardlist_size());
    m_things.SetCount(IconFeatures::GetRewardCount(reward));
    m_heroes.RefreshChile = nullptr; // the reward may be gone soon
    m_things.RefreshChile = nullptr;
    Fit(*m_things.Scv(), m_heroes.Count() + m_things.Count());
}

void RewardRow::Fill(UIReward_item& cell, const RewardInfo& reward, int index) {
    const auto show = [&cell](const auto& entry, const IconFeatures::Icon& frame, const IconFeatures::Icon& icon,
                              int64_t count) {
        cell.reward_item_bg->SetPicture(frame);
        cell.reward_item_img->SetPicture(icon);
        cell.reward_item_txt->SetText(Str(count));
        cell.click_btn->AddListenerOne([entry] { ItemDetailWindow::OpenWindow(entry); });
    };
    IconFeatures::RefreshItem(
        reward, index,
        [&](const SimpleItemInfo& item) {
            show(item, IconFeatures::GetFrameArticle(item.templateid()),
                 IconFeatures::GetSpriteArticle(item.templateid()), item.count());
        },
        [&](const CurrencyInfo& currency) {
            show(currency, IconFeatures::GetFrameCurrency(currency.currency()),
                 IconFeatures::GetSpriteCurrency(currency.currency()), currency.amount());
        },
        [&](const ExpInfo& exp) {
            show(exp, IconFeatures::GetFrameExp(exp.type()), IconFeatures::GetSpriteExp(exp.type()), exp.value());
        });
}

void RewardRow::Fill(UIReward_card& cell, int hero) {
    cell.GObj().SetAsFirstSibling(); // before all else
    cell.Show(hero);
}

void RewardRow::Fit(ScrollView& view, int cells) {
    UIRect& content = *view.Content();
    const Ref<GridLayout> grid = content.Node().Get<GridLayout>();
    const Vec2 room = view.Viewport().Size();
    const float width = grid->SizeFor(cells).x;
    const bool scrolls = width > room.x;
    grid->SetAlign(scrolls ? Align::MiddleLeft : Align::MiddleCenter);
    content.SetSize({std::max(room.x, width), room.y});
    view.SetDirections(scrolls, false);
    view.SetPosition({0, 1});
}
