#include "client/replay/RandomString.h"
#include "client/assets/ResourceManager.h"
#include "client/values/MathPlus.h"
#include "engine/object/Log.h"

COMPONENT(RandomString)

namespace {
std::vector<std::string> Split(std::string_view text, const std::string& mark) {
    std::vector<std::string> words;
    for (size_t end; !mark.empty() && (end = text.find(mark)) != text.npos; text.remove_prefix(end + mark.size()))
        words.emplace_back(text.substr(0, end));
    words.emplace_back(text);
    return words;
}

const std::string& AnyOf(const std::vector<std::string>& words) {
    return words[std::uniform_int_distribution<size_t>(0, words.size() - 1)(FloatPlus::Ram())];
}
}

void RandomString::Init(std::vector<std::string> l_subStringList, std::string l_splitChar) {
    subStringList = std::move(l_subStringList);
    splitChar = std::move(l_splitChar);
    InitData();
}

void RandomString::InitData() {
    m_subStringsData.clear();
    for (const std::string& name : subStringList) {
        std::vector<std::string> words = Split(ResourceManager::LoadText(name), splitChar);
        ResourceManager::DestoryAssetsCounter(name);
        if (!m_subStringsData.emplace(name, std::move(words)).second)
            throw std::runtime_error(Str("the word list ", name, " stands there twice"));
    }
}

std::optional<std::string> RandomString::GetRandomResult(const std::vector<std::string>& l_subStringList,
                                                         const std::vector<std::string>& l_addChar) const {
    if (m_subStringsData.empty()) return std::nullopt;
    std::string result;
    for (size_t i = 0; i < l_subStringList.size(); ++i) {
        Log::Info("l_subStringList==", l_subStringList[i]);
        if (const auto words = m_subStringsData.find(l_subStringList[i]); words != m_subStringsData.end())
            result += AnyOf(words->second);
        if (i < l_addChar.size() && l_addChar[i] != "NoValue") result += l_addChar[i];
    }
    Log::Warning(result);
    return result;
}
