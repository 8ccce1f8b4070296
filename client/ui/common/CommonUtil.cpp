#include "client/ui/common/CommonUtil.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/UIPromptCenterWindow.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/object/Log.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/macros_desc.pb.h"

namespace {
/// Stands for the window with the details of an entry, which is yet to come.
void ShowDetails(std::string_view name, int64_t amount) { Log::Info("details of ", name, " x ", amount); }
}

void CommonUtil::ShowTip(std::string_view message) {
    const auto tip = UIManager::OpenGameUI<UIPromptCenterWindow>("GuideUI");
    UIManager::ChangeUICamera(*tip, "GuideUI"); // over a prompt that has come since the last tip
    tip->setTipsString(message);
}

void CommonUtil::ShowMessageBox(std::string message) {
    UIPromptPopWindow::Ask(std::move(message), {}, {}, PromptPopType::one);
}

void CommonUtil::ItemCLick(const proto::CurrencyInfo& data) {
    ShowDetails(IconFeatures::GetNameCurrency(data.currency()), data.amount());
}
void CommonUtil::ItemCLick(const proto::SimpleItemInfo& data) {
    ShowDetails(IconFeatures::GetNameArticle(data.templateid()), data.count());
}
void CommonUtil::ItemCLick(const proto::ExpInfo& data) {
    ShowDetails(IconFeatures::GetNameExp(data.type()), data.value());
}

void CommonUtil::ImageGray(Image& image) { image.SetGrey(true); }
void CommonUtil::ImageColor(Image& image) { image.SetGrey(false); }

float CommonUtil::GetTextWidth(const Text& sText) { return sText.AdvanceSum(28); }
