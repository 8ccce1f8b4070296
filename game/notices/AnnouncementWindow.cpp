#include "game/notices/AnnouncementWindow.h"
#include "client/app/ApplicationManager.h"
#include "client/app/SdkJson.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/lists/UIList.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"
#include "engine/render/PictureFile.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/notices/NoticeEvents.h"
#include "tables/languageNotice.h"

namespace {
// Of a picture from the web.
constexpr int MostPixels = 2048 * 2048;
constexpr size_t MostBytes = 8'000'000;

struct UINotice_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Notice_nilc";
    Ref<Text> Label;
    Ref<Toggle> plate_tgl;
    Ref<Button> click_btn;
};
DESCRIBE(UINotice_nilc, Label, plate_tgl, click_btn)

struct UIAnnouncementBG : UIBaseBG {};
struct UIAnnouncementRoot : UIBaseRoot {
    Ref<Button> close_btn;
    Ref<ScrollView> tab_scrv, annouce_scrv;
    Ref<Scenode> banner_nilc;
    Ref<Text> annouce_txt;
};
DESCRIBE(UIAnnouncementRoot, close_btn, tab_scrv, annouce_scrv, banner_nilc, annouce_txt)

struct AnnouncementModel : UIBaseModel {
    Shown<int> index{this};
};

class AnnouncementView : public UIBaseView<UIAnnouncementBG, UIAnnouncementRoot, AnnouncementCtrl, AnnouncementModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void OnClose() override { m_downloads.clear(); }
    void Fetch(const Ref<Image>& banner, const std::string& address);

    UIList<UINotice_nilc> m_titles;
    std::vector<std::shared_ptr<WebRequest>> m_downloads; // those of the notice that is shown
};

void Report(const char* action) { BuryManager::Send("game_event", "game_login_announcement", {{"action", action}}); }

std::string WithLineBreaks(std::string text) {
    for (const std::string_view mark : {"\\\\n", "\\n", "#n"}) text = ReplaceAll(text, mark, "\n");
    return text;
}
}

class AnnouncementCtrl : public ScreenCtrl<AnnouncementModel, AnnouncementView> {
public:
    void Choose(int index) { m_model.index = index; }

private:
    void OnShow() override {
        EventFactoryClass::Broadcast(OP_ANNOUNCEMENT_HIDEEFFECT);
        Report("open");
    }
    void OnClose() override {
        EventFactoryClass::Broadcast(OP_ANNOUNCEMENT_SHOWEFFECT);
        Report("close");
    }
};
SCREEN(AnnouncementWindow)

void AnnouncementWindow::OpenWindow() { OpenFilled(&AnnouncementCtrl::Choose, 0); }

std::string AnnouncementWindow::InPresentLanguage(std::string_view text) {
    const int language = static_cast<int>(LanguageManage::Instance().LangType()) + 1;
    const auto row = DataBasePlus::GetDicInt<languageNoticeCSVData>().Find(language);
    const std::string mark = row ? row->language : "";
    const size_t first = text.find(mark), last = text.rfind(mark);
    if (mark.empty() || first == text.npos || first == last)
        return Str("字符串 :---->", text, "<---- 中不存在 ", mark, ", 无法截取目标字符串");
    return std::string(text.substr(first + mark.size(), last - first - mark.size()));
}

void AnnouncementView::OnUIInitCompleted() {
    Root().close_btn->AddListenerOne([] { AnnouncementWindow::CloseWindow(); });
    m_titles.Init(Root().tab_scrv);
    m_titles.RefreshChile = [this](UINotice_nilc& cell, int index) {
        cell.Label->SetText(AnnouncementWindow::InPresentLanguage(ApplicationManager::NoticeList()[index].title));
        cell.plate_tgl->SetOn(index == Model().index);
        cell.click_btn->AddListenerOne([this, index] { Ctrl().Choose(index); });
    };
}

void AnnouncementView::OnRefresh() {
    const auto& notices = ApplicationManager::NoticeList();
    m_titles.SetCount(static_cast<int>(notices.size()));
    if (!Model().index.IsNew()) return;
    m_downloads.clear();
    const bool hasNotice = Model().index < static_cast<int>(notices.size());
    Root().annouce_scrv->Node().SetActive(hasNotice);
    if (!hasNotice) return;
    const NoticeMessage& notice = notices[Model().index];
    Root().annouce_txt->SetText(WithLineBreaks(AnnouncementWindow::InPresentLanguage(notice.content)));
    for (int i = 0; i < Root().banner_nilc->ChildCount(); ++i) {
        const Ref<Image> banner = Root().banner_nilc->Child(i).Get<Image>();
        banner->Node().SetActive(false);
        if (i < static_cast<int>(notice.bannerImages.size())) Fetch(banner, notice.bannerImages[i]);
    }
    Layout::RunNow(Root().annouce_scrv->Node());
    Root().annouce_scrv->SetPosition({0, 1});
}

void AnnouncementView::Fetch(const Ref<Image>& banner, const std::string& address) {
    const auto download = Web::Send({.address = address, .isPublic = true}, MostBytes);
    const float room = UIRect::Get(*Root().banner_nilc).Size().x;
    download->done.Add([banner, room](WebRequest& answer) {
        if (!answer.Error().empty()) return Log::Warning("no picture at ", answer.Address(), ": ", answer.Error());
        try {
            CheckPictureFromOutside(answer.Body(), MostPixels);
            banner->SetPicture(Sprite::Whole(Texture::FromFile(answer.Body())));
            banner->SetNativeSize();
            UIRect& place = UIRect::Get(banner->Node());
            place.SetSize(place.Size() * std::min(room / place.Size().x, 1.f)); // no wider than the page
            banner->Node().SetActive(true);
        } catch (const std::exception& error) {
            Log::Warning("a broken picture at ", answer.Address(), ": ", error.what());
        }
    });
    m_downloads.push_back(download);
}
