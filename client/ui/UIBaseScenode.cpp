/*
 * Fetches engine controls from a bound object, and collects the names of missing ones so that a
 * single exception can report them all.
 */
#include "client/ui/UIBaseScenode.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

Ref<Button> UIBaseScenode::asButton() const { return GObj().Get<Button>(); }
Ref<Image> UIBaseScenode::asImage() const { return GObj().Get<Image>(); }
Ref<RawImage> UIBaseScenode::asRawImage() const { return GObj().Get<RawImage>(); }
Ref<Text> UIBaseScenode::asText() const { return GObj().Get<Text>(); }

void ControlFinder::Miss(std::string_view name, std::string_view kind) {
    if (!m_missing.empty()) m_missing += "; ";
    m_missing += name;
    if (!kind.empty()) m_missing += Str(", a ", kind);
}

void UIBaseScenodeExpand::CheckNothingMissing(const ControlFinder& finder, const Ref<Scenode>& object) {
    if (finder.Missing().empty()) return;
    std::string path;
    // Climbs to the top and puts each name in front, so Row in List in Root gives
    // "/Root/List/Row". Without an object the path stays empty.
    for (Ref<Scenode> node = object; node; node = node->Parent()) path = Str("/", node->Name(), path);
    throw std::runtime_error(Str(path, " lacks controls: ", finder.Missing()));
}
