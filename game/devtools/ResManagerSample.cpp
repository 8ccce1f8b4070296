#include "client/toolbox/scene/ControlPlus.h"
#include "client/toolbox/scene/ResLoadManage.h"
#include "engine/input/Keys.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"

namespace {
constexpr const char* Items[] = {"ui_item_01_L", "ui_item_02_L"};

/// Loads some assets ahead and shows them on the image of its object, at the touch of a key.
class ResManagerSample : public Component {
    void OnStart() override {
        ResLoadManageAssist::Instance().ResLoad<Sprite>(ResLoadType::Coroutine, {Items[0], Items[1]});
        ResLoadManageAssist::Instance().ResLoad(ResLoadType::LoadWithOut, {"HexagonRes"});
    }

    void OnFrame() override {
        if (Keys::IsPressedNow("A")) Show(Items[0]);
        if (Keys::IsPressedNow("S")) Show(Items[1]);
        if (Keys::IsPressedNow("J")) AddCopy();
        if (Keys::IsPressedNow("K")) AddImage();
    }

    void Show(const std::string& name) { Node().Get<Image>()->SetPicture(ResLoadManageAssist::GetRes<Sprite>(name)); }

    void AddCopy() {
        const std::string name = Str(m_objs.size());
        const Ref<Scenode> copy = ResLoadManageAssist::CreateInst(FirstCategory::none, "HexagonRes", name);
        if (!copy) return;
        copy->SetName(name);
        Place(*copy, UIRect::Get(Node()).Size());
        m_objs.push_back(copy);
    }

    void AddImage() {
        const std::string sprite = Items[m_imgs.size() % 2 == 0];
        Image& image = ImagePlus::GetImage(Node(), sprite, ResLoadManageAssist::GetRes<Sprite>(sprite));
        Place(image.Node(), UIRect::Get(Node()).Size() * -1);
        ResLoadManageAssist::Add<Image>(FirstCategory::none, Str(sprite, m_imgs.size()), image);
        m_imgs.push_back(image);
    }

    void Place(Scenode& node, Vec2 position) const {
        node.SetParent(Node());
        node.SetLocalPosition({position, 0});
    }

    std::vector<Ref<Scenode>> m_objs;
    std::vector<Ref<Image>> m_imgs;
};
COMPONENT(ResManagerSample)
}
