#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Component.h"

/// Keeps words that nobody may use out of the input field beside it: a text with one of them is cleared as a whole. It
/// does so only while the language is Chinese.
class MaskWord : public Component {
public:
    /// Told `true` whenever the text was cleared.
    void Init(CallBack<bool> callBack) { m_callBack = std::move(callBack); }

private:
    SETTINGS(MaskWord, m_splitChar, m_textName)
    void OnStart() override;
    void Check(const std::string& text);

    std::string m_splitChar = ",";
    std::string m_textName; // of the list of words
    std::vector<std::string> m_sentiWords;
    CallBack<bool> m_callBack;
};
