#include "client/ui/UIStackManager.h"
#include "client/ui/UIManager.h"

COMPONENT(UIStackManager)

namespace {
bool IsStacked(UIType type) { return type != UIType::GameUI && type != UIType::Upper; }
}

std::vector<Ref<UIWindowBase>>& UIStackManager::Stack(UIType type) {
    std::vector<Ref<UIWindowBase>>& stack = m_stacks.at(static_cast<size_t>(type));
    std::erase(stack, nullptr); // destroyed without having been closed
    return stack;
}

void UIStackManager::OnUIOpen(UIWindowBase& window) {
    if (IsStacked(window.m_UIType)) Stack(window.m_UIType).push_back(window);
}

void UIStackManager::OnUIClose(UIWindowBase& window) {
    std::vector<Ref<UIWindowBase>>& stack = Stack(window.m_UIType);
    if (const auto found = std::ranges::find(stack, Ref(window)); found != stack.end()) stack.erase(found);
}

Ref<UIWindowBase> UIStackManager::GetLastUI(UIType type) {
    if (!IsStacked(type)) throw std::runtime_error("CloseLastUIWindow does not support GameUI");
    return Stack(type).empty() ? nullptr : Stack(type).back();
}

void UIStackManager::CloseLastUIWindow(UIType type) {
    GetLastUI(type); // throws for the types that are in no stack
    const std::vector<Ref<UIWindowBase>>& stack = Stack(type);
    const auto last = std::find_if(stack.rbegin(), stack.rend(), UIManager::GetIsExits); // others are closing already
    if (last != stack.rend()) UIManager::CloseUIWindow(*last);
}
