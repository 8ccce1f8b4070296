#include "spare/arena/CardPulse.h"
#include "client/motion/AnimSystem.h"
#include "engine/ui/Image.h"

void CardPulse::CardsdAmoutChange() {
    constexpr float PerSecond = 0.9f;
    const Ref<Image> image = Node().Get<Image>();
    if (m_pulse || !image || image->Kind() != Image::Type::Filled) return;
    const float from = image->FillAmount();
    m_pulse = AnimSystem::CustomMethodToFloat(
        {image, [image](float fill) { image->SetFillAmount(fill > 1 ? fill - 1 : fill); }},
        {.target = Node(), .from = from, .to = from + PerSecond, .time = 1, .curve = InterpType::Linear});
}
