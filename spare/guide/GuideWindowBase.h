#pragma once
#include "client/ui/UIWindowBase.h"

/// What a guide draws over everything: a tip, a veil that may be seen through, and marks that point at things.
class GuideWindowBase : public UIWindowBase {
public:
    /// An empty tip is none.
    virtual void ShowTips(const std::string& content, Vec3 position);
    virtual void ClearTips() { ShowTips("", {}); }
    /// 0 takes the veil away.
    virtual void SetMaskAlpha(float alpha);

    /// An effect of that name, at a place in this window or in another. It moves with the other one if it follows.
    Ref<Scenode> CreateEffect(std::string_view name);
    Ref<Scenode> CreateEffect(std::string_view name, const UIWindowBase& window, Vec3 offset, bool isFollowing);
    /// Puts a part of this window beside something in another one: a part's name, or an item's path.
    void ShowGuideUI(std::string_view mark, Scenode& target, Vec3 offset, bool isFollowing);
    void ShowGuideUI(std::string_view mark, const UIWindowBase& window, std::string_view target, Vec3 offset,
                     bool isFollowing);
    void HideGuideUI(std::string_view mark);
    /// Effects, marks and tip go.
    void Clear();

private:
    void Place(Scenode& thing, Scenode& target, Vec3 offset, bool isFollowing);
    std::vector<Ref<Scenode>> m_effectList, m_uiList;
};

class GuideWindow : public GuideWindowBase {};
