/*
 * Shows the table "goods" in a scrolling list and slides the window in and out from the side. On
 * opening, the list gets a row count and a function that turns an index into a row. That function
 * finds the goods by key and returns two named texts, which the item component reads by the same
 * names, "Name" and "Cost".
 */
#include "client/data/DataGenerate.h"
#include "client/ui/UIManager.h"
#include "client/ui/lists/ReusingScrollRect.h"
#include "game/devtools/SampleWindow.h"

namespace {
/// A row of the table "goods".
struct goodsGenerate : DataGenerateBase {
    std::string m_ItemName;
    int32_t m_Cost = 0;
};
DESCRIBE(goodsGenerate, m_ItemName, m_Cost)

class ShopWindowItem : public ReusingScrollItemBase {
    void SetContent(int, const ReusingRow& row) override {
        SetText("Text_Name", *row.at("Name").As<std::string>());
        SetText("Text_Cost", "$ " + *row.at("Cost").As<std::string>());
    }
};
COMPONENT(ShopWindowItem)

/// A shop with thousands of goods, to feel how a long list runs.
class ShopWindow : public SampleWindow {
public:
    void OnOpen() override {
        ReusingScrollRect& items = Get<ReusingScrollRect>("Items");
        items.SetItem("ShopWindow_Item");
        items.Init(UIEventKey(), 0);
        const std::shared_ptr<const DataTable> table = DataManager::GetData("goods");
        // The function shares ownership of the table, so its keys outlive OnOpen.
        items.SetData(static_cast<int>(table->TableIDs.size()),
                      [table](int index) { return GetShopData(table->TableIDs[index]); });
        AddOnClickListener("Button_Close", {*this, &ShopWindow::OnClickCLose});
    }

private:
    static ReusingRow GetShopData(const std::string& key) {
        const auto goods = DataGenerateManager<goodsGenerate>::GetData(key);
        return {{"Name", goods->m_ItemName}, {"Cost", Str(goods->m_Cost)}};
    }
    void OnClickCLose() { UIManager::CloseUIWindow(*this); }

    static constexpr Vec3 Aside{1000, 0};
    Routine EnterAnim() override {
        // Nobody waits for this: the slide takes 1 second and the fade 0.5, so the base routine
        // starts while the window still moves.
        Slide(*m_uiRoot, Aside, {}, 1, InterpType::InOutBack);
        return SampleWindow::EnterAnim();
    }
    Routine ExitAnim() override {
        // Started before the fade is awaited, so that both run side by side.
        const Ref<AnimData> slide = Slide(*m_uiRoot, {}, Aside, 1, InterpType::InOutBack);
        Routine fade = SampleWindow::ExitAnim();
        co_await fade;
        Routine rest = Ended(slide); // it is gone before the window closes
        co_await rest;
    }
};
COMPONENT(ShopWindow)
}
