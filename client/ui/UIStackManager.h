#pragma once
#include "client/ui/UIWindowBase.h"
#include <array>

/// Remembers in which order windows were opened, so that the newest of a kind can be closed first.
class UIStackManager : public Component {
public:
    void OnUIOpen(UIWindowBase& window);
    void OnUIClose(UIWindowBase& window);
    /// The newest open window of a type, or none. Throws for the types that are in no stack.
    Ref<UIWindowBase> GetLastUI(UIType type);
    void CloseLastUIWindow(UIType type);
    int Count(UIType type) { return static_cast<int>(Stack(type).size()); }

private:
    std::vector<Ref<UIWindowBase>>& Stack(UIType type);
    std::array<std::vector<Ref<UIWindowBase>>, DescribeEnum(UIType{}).size()> m_stacks;
};
