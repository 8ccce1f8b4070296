#include "spare/arena/LayerView.h"
#include "client/assets/ResourceManager.h"
#include "engine/scene/Template.h"

void LayerView::Init(Ref<Scenode> root) { LayerRoot = ResourceManager::Hold<Template>("LayerRoot")->Create(root); }

bool LayerView::ChangeObjLayer(LayerType layertype, Scenode& go) const {
    constexpr std::string_view Names[] = {"Default",   "WarSceneBG",  "BackRole", "MiddleRole",
                                          "FrontRole", "BlackScreen", "Top"};
    const auto index = static_cast<size_t>(layertype);
    const Ref<Scenode> layer = LayerRoot && index < std::size(Names) ? LayerRoot->Find(Names[index]) : nullptr;
    if (layer) go.SetParent(layer);
    return static_cast<bool>(layer);
}
