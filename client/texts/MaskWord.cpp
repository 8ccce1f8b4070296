#include "client/texts/MaskWord.h"
#include "client/texts/LanguageManager.h"
#include "client/texts/WordList.h"
#include "engine/object/Log.h"
#include "engine/ui/InputField.h"

COMPONENT(MaskWord)

void MaskWord::OnStart() {
    Node().Get<InputField>()->Changed.AddFor(this, [this](const std::string& text) { Check(text); });
    if (m_textName.empty()) return Log::Error("MaskWord textName error = ", m_textName);

    m_sentiWords = LoadWordList(m_textName, m_splitChar);
    for (std::string& word : m_sentiWords)
        if (word.find('\n') != word.npos) std::erase_if(word, [](char c) { return c == '\r' || c == '\n'; });
}

void MaskWord::Check(const std::string& text) {
    if (text.empty() || !LanguageManager::CurrentLanguageIsChinese()) return;
    const auto found = std::ranges::find_if(
        m_sentiWords, [&](const std::string& word) { return !word.empty() && text.find(word) != text.npos; });
    if (found == m_sentiWords.end()) return;
    Log::Info("包含敏感词汇:", *found, ",需要进行替换");
    Node().Get<InputField>()->SetText("");
    m_callBack(true);
}
