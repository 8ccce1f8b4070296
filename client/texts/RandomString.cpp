#include "client/texts/RandomString.h"
#include "client/texts/WordList.h"
#include "client/values/MathPlus.h"
#include "engine/object/Log.h"

COMPONENT(RandomString)

namespace {
const std::string& AnyOf(const std::vector<std::string>& words) {
    return words[std::uniform_int_distribution<size_t>(0, words.size() - 1)(FloatPlus::Ram())];
}
}

void RandomString::Init(std::vector<std::string> lists, std::string mark) {
    subStringList = std::move(lists);
    splitChar = std::move(mark);
    InitData();
}

void RandomString::InitData() {
    m_subStringsData.clear();
    for (const std::string& name : subStringList)
        if (!m_subStringsData.emplace(name, LoadWordList(name, splitChar)).second)
            throw std::runtime_error(Str("the word list ", name, " stands there twice"));
}

std::optional<std::string> RandomString::GetRandomResult(const std::vector<std::string>& lists,
                                                         const std::vector<std::string>& endings) const {
    if (m_subStringsData.empty()) return std::nullopt;
    std::string result;
    for (size_t i = 0; i < lists.size(); ++i) {
        Log::Info("l_subStringList==", lists[i]);
        if (const auto words = m_subStringsData.find(lists[i]); words != m_subStringsData.end())
            result += AnyOf(words->second);
        if (i < endings.size() && endings[i] != "NoValue") result += endings[i];
    }
    Log::Warning(result);
    return result;
}
