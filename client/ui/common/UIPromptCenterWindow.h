#pragma once
#include "client/ui/UIWindowBase.h"

class Image;
class Text;

/// A short text that stays for a moment, rises, fades and takes its window away.
class UIPromptCenterWindow : public UIWindowBase {
public:
    /// Starts a tip, also in place of one that is still there.
    void setTipsString(std::string_view showString);

private:
    void OnOpen() override;
    void OnFrame() override;
    void SetAlpha(float alpha);

    Ref<Scenode> m_promptPanel;
    Ref<Text> m_promptText;
    Ref<Image> m_promptBgImg;
    float m_timer = 0; // seconds since the tip began
    bool m_beginPrompt = false;
};
