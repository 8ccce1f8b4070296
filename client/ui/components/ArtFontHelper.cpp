#include "client/ui/components/ArtFontHelper.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/ui/components/HUDParentScript.h"
#include "client/values/MathPlus.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"

namespace {
/// How one kind of number is shown: its template, and the object and the text below it.
struct Number {
    ArtFontType type;
    std::string_view name, object, text;
    // Where it appears, in tenths of a unit, so that numbers in a row don't cover each other.
    int left, right, low, high;
    float up; // units that it stands higher
};
constexpr Number Numbers[] = {
    {ArtFontType::OP_FONT_DAMAGE, "DamageObj", "Damage", "Damage/Damage", -4, 3, -3, 2, 0},
    {ArtFontType::OP_FONT_CRIT, "CritObj", "Crit", "Crit/Damage", -5, 4, -4, 3, 3.75f},
    {ArtFontType::OP_FONT_HEAL, "HealObj", "BuffAdd", "BuffAdd/Text", -5, 4, -4, 3, 3.75f},
    {ArtFontType::OP_FONT_MISS, "MissObj", "", "", -5, 4, -4, 3, 0},
};

const Number* Find(ArtFontType type) {
    const auto found = std::ranges::find(Numbers, type, &Number::type);
    return found == std::end(Numbers) ? nullptr : &*found;
}

void Write(const Scenode& node, std::string_view path, std::string_view value) {
    const Ref<Scenode> place = path.empty() ? nullptr : node.Find(path);
    if (const Ref<Text> text = place ? place->Get<Text>() : nullptr) text->SetText(value);
}
}

void ArtFontHelper::ChooseFontShow(const Scenode& parent, ArtFontType fontType, std::string_view value) {
    const Number* number = Find(fontType);
    if (!number || number->object.empty()) return;
    if (const Ref<Scenode> object = parent.Find(number->object)) object->SetActive(true);
    Write(parent, number->text, value);
}

void ArtFontHelper::InistantiageArtObj(Scenode& parent, ArtFontType fontType, std::string_view value) {
    const Number* number = Find(fontType);
    if (!number) return;
    const auto tenths = [](int from, int to) {
        return static_cast<float>(std::uniform_int_distribution(from, to)(FloatPlus::Ram())) / 10;
    };
    const float x = tenths(number->left, number->right), y = tenths(number->low, number->high) + number->up;
    const auto original = OrNone([&] { return ResourceManager::Hold<Template>(number->name); });
    if (!original) return;
    Scenode& copy = original->Create(parent);
    copy.Add<HUDParentScript>();
    copy.SetLocalPosition({x, y, 0});
    Write(copy, number->text, value);
}
