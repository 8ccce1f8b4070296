#include "game/story/StoryMenu.h"
#include "client/assets/ResourceManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/replay/RandomService.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/lists/UINilcManage.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "engine/scene/Template.h"
#include "game/story/PlotManage.h"
#include "game/story/StoryEvents.h"
#include "game/story/StoryTables.h"
#include "tables/level_select.h"

void StoryMenu::OnInit() {
    EventFactoryClass::AddListener(OP_SESSION_INDEX_NEXT, {*this, &StoryMenu::SessionIndexNext});
}

void StoryMenu::SetPlotID(int id) {
    m_plot = id;
    SetChapterID(-1);
    if (id >= 0) EventFactoryClass::Broadcast(OP_PLOT_ID_CHANGE);
}

void StoryMenu::SetChapterID(int id) {
    m_chapter = id;
    SetSubsectionIndex(-1);
    if (id >= 0) EventFactoryClass::Broadcast(OP_CHAPTER_ID_CHANGE);
}

void StoryMenu::SetSubsectionIndex(int id) {
    m_section = id;
    SetSessionIndex(-1);
    if (id >= 0) EventFactoryClass::Broadcast(OP_DUBSECTION_INDEX_CHANGE);
}

void StoryMenu::SetSessionIndex(int index) {
    m_session = index;
    EventFactoryClass::Broadcast(index < 0 ? OP_SESSION_OVER : OP_SESSION_INDEX_CHANGE);
}

void StoryMenu::OpenPlot(int plot, int chapter, int section) {
    const int first = StorySection::First(section);
    if (first < 0) return;
    SetPlotID(plot);
    SetChapterID(chapter);
    SetSubsectionIndex(section);
    SetSessionIndex(first);
}

StorySession StoryMenu::Session() const { return StorySection(m_section).At(m_session); }

void StoryMenu::SessionIndexNext() {
    if (m_plot < 0 || m_chapter < 0 || m_section < 0) return;
    const bool isFirst = m_session < 0;
    SetSessionIndex(isFirst ? StorySection::First(m_section) : Session().Next());
    if (isFirst) EventFactoryClass::Broadcast(OP_SESSION_START);
}

namespace {
constexpr int OnlyPlot = 1, MenuChapter = 1;
constexpr Vec2 MapSize{1920, 1080}; // that the pages' places in the table are meant for

struct UIMenuBG : UIBaseBG {};
struct MenuModel : UIBaseModel {};

struct UIPlotMainRoot : UIBaseRoot {
    Ref<Button> blak_btn, PlotOne_btn;
};
DESCRIBE(UIPlotMainRoot, blak_btn, PlotOne_btn)

struct UIBooksRoot : UIBaseRoot {
    Ref<Button> Return_btn;
    Ref<Scenode> books_cont;
};
DESCRIBE(UIBooksRoot, Return_btn, books_cont)

struct UILevelSelectRoot : UIBaseRoot {
    Ref<Button> mainmenu_btn;
    Ref<Scenode> level_items;
};
DESCRIBE(UILevelSelectRoot, mainmenu_btn, level_items)

/// A page on the map.
struct LevelSelectItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "Level";
    Ref<Image> BG_img;
    Ref<Text> level_id_txt;
    Ref<Button> click_btn;
};
DESCRIBE(LevelSelectItem, BG_img, level_id_txt, click_btn)

class UIPlotMainView : public UIBaseView<UIMenuBG, UIPlotMainRoot, UIPlotMainCtrl, MenuModel> {
    void OnUIInitCompleted() override {
        Root().PlotOne_btn->AddListenerOne([] {
            StoryMenu::Instance().SetPlotID(OnlyPlot);
            UIChapterWindow::OpenWindow();
            UIPlotMainWindow::CloseWindow();
        });
        Root().blak_btn->AddListenerOne([] {
            UIWIndowBaseExpand::Close();
            UIPlotMainWindow::CloseWindow();
        });
    }
};

/// Connects the buttons of the three books.
template<class Press> void WireBooks(const UIBooksRoot& root, Press press) {
    for (int i = 0; i < root.books_cont->ChildCount(); ++i)
        if (const Ref<Button> book = root.books_cont->Child(i).Get<Button>())
            book->AddListenerOne([press, i] { press(i); });
}

class UIChapterView : public UIBaseView<UIMenuBG, UIBooksRoot, UIChapterCtrl, MenuModel> {
    void OnUIInitCompleted() override {
        Root().Return_btn->AddListenerOne([] {
            StoryMenu::Instance().SetPlotID(-1);
            UIPlotMainWindow::OpenWindow();
            UIChapterWindow::CloseWindow();
        });
        WireBooks(Root(), [](int book) {
            StoryMenu::Instance().SetChapterID(book);
            LevelSelectWindow::OpenWindow();
            UIChapterWindow::CloseWindow();
        });
    }
};

class UISubsectionView : public UIBaseView<UIMenuBG, UIBooksRoot, UISubsectionCtrl, MenuModel> {
    void OnUIInitCompleted() override {
        Root().Return_btn->AddListenerOne([] {
            StoryMenu::Instance().SetChapterID(-1);
            UIChapterWindow::OpenWindow();
        });
        WireBooks(Root(), [](int section) {
            StoryMenu::Instance().SetSubsectionIndex(section);
            if (!PlotManage::OpenPlot(OnlyPlot, MenuChapter, section)) return;
            StoryMenu::Instance().SetSessionIndex(StorySection::First(section));
            UISubsectionWindow::CloseWindow();
        });
    }
};

class LevelSelectView : public UIBaseView<UIMenuBG, UILevelSelectRoot, LevelSelectCtrl, MenuModel> {
    void OnUIInitCompleted() override;
};
}

class UIPlotMainCtrl : public ScreenCtrl<MenuModel, UIPlotMainView> {};
SCREEN(UIPlotMainWindow)
class UIChapterCtrl : public ScreenCtrl<MenuModel, UIChapterView> {};
SCREEN(UIChapterWindow)
class UISubsectionCtrl : public ScreenCtrl<MenuModel, UISubsectionView> {};
SCREEN(UISubsectionWindow)
class LevelSelectCtrl : public ScreenCtrl<MenuModel, LevelSelectView> {};
SCREEN(LevelSelectWindow)

void LevelSelectView::OnUIInitCompleted() {
    Root().mainmenu_btn->AddListenerOne([] {
        LevelSelectWindow::CloseWindow();
        UIWIndowBaseExpand::Close();
    });
    for (const level_selectCSVData& row : DataBasePlus::GetDicInt<level_selectCSVData>()) {
        const auto place = StringPlus::SplitDelimiter('|', row.level_icon_pos);
        const auto x = place.size() == 2 ? ParseNumber<float>(place[0]) : std::nullopt;
        const auto y = place.size() == 2 ? ParseNumber<float>(place[1]) : std::nullopt;
        if (!x || !y) return Log::Error("level_select ", row.Id, " has no place: ", row.level_icon_pos);
        Scenode& made = UINilcManage::GetGObjByN<LevelSelectItem>()->Create(Root().level_items);
        const Vec2 onMap{0.5f + *x / MapSize.x, 0.5f + *y / MapSize.y}; // the map grows with the screen
        UIRect::Get(made).SetAnchors(onMap, onMap);
        LevelSelectItem item;
        UIBaseScenodeExpand::Init(item, Ref(made));
        item.BG_img->SetPicture(ResourceManager::loadSprite(Str("ui_level_0", RandomService::GetRandReal(1, 5))));
        item.level_id_txt->SetText(Fill("{0} -- {1}", row.plot_chapter, row.level_section));
        item.click_btn->AddListenerOne(
            [section = row.level_section] { PlotManage::OpenPlot(OnlyPlot, MenuChapter, section); });
    }
}
