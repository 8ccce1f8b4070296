/*
 * Keeps pictures and texts in step with a material's values. `PutOn` remembers how a graphic
 * looked, `Paint` reapplies the material to all wearers after each `Set`, and `TakeOff` restores
 * the remembered look.
 */
#include "spare/toolbox/scene/MaterialPlus.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

void MaterialProperties::PutOn(Graphic& graphic) {
    // Restores the graphic's own look first if it already wears this material; otherwise the
    // painted tint would be stored as its own.
    TakeOff(graphic);
    m_wearers.push_back({graphic, graphic.Tint(), graphic.IsGrey()});
    Paint();
}

void MaterialProperties::TakeOff(Graphic& graphic) {
    const auto found = std::ranges::find(m_wearers, Ref(graphic), &Wearer::graphic);
    if (found == m_wearers.end()) return;
    graphic.SetTint(found->tint);
    graphic.SetGrey(found->grey);
    m_wearers.erase(found);
}

// Starts from the stored tint, so painting twice with an alpha of 0.5 fades only once. Kinds must
// match exactly: an int under "alpha" counts as missing and leaves 1.
void MaterialProperties::Paint() {
    const Color color = Get<Color>("color") * Color{1, 1, 1, Get("alpha", 1.0f)};
    const bool isGrey = Get<float>("grey") > 0;
    std::erase_if(m_wearers, [](const Wearer& wearer) { return !wearer.graphic; });
    for (const Wearer& wearer : m_wearers) {
        wearer.graphic->SetTint(wearer.tint * color);
        wearer.graphic->SetGrey(wearer.grey || isGrey);
    }
}

void MaterialPlus::OnInit() {
    using SharedTexture = std::shared_ptr<Texture>;
    Register<float>();
    Register<int>();
    Register<Color>();
    Register<std::vector<Color>>();
    Register<std::vector<float>>();
    Register<SharedTexture>();

    // A sprite stands for its whole texture.
    SetGetT<std::shared_ptr<Sprite>>([](const MaterialProperties& m, std::string_view name) {
        const SharedTexture texture = m.Get<SharedTexture>(name);
        return texture ? Sprite::Whole(texture) : nullptr;
    });
    // Only the texture is stored, so a sprite cut from a larger one reads back as the whole.
    SetSetT<std::shared_ptr<Sprite>>([](MaterialProperties& m, std::string_view name, std::shared_ptr<Sprite> sprite) {
        m.Set(name, sprite ? sprite->texture : nullptr);
    });
}
