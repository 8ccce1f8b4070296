#include "client/texts/WordList.h"
#include "client/assets/ResourceManager.h"

std::vector<std::string> LoadWordList(std::string_view name, std::string_view mark) {
    const std::string list = ResourceManager::LoadText(name);
    ResourceManager::DestoryAssetsCounter(name);
    std::string_view text = list;
    std::vector<std::string> words;
    for (size_t end; !mark.empty() && (end = text.find(mark)) != text.npos; text.remove_prefix(end + mark.size()))
        words.emplace_back(text.substr(0, end));
    words.emplace_back(text);
    return words;
}
