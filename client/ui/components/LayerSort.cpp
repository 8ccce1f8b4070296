#include "engine/object/Scenode.h"
#include "engine/render/SortingGroup.h"

namespace {
/// Gives its object, with all below it, a place in the drawing order. For effects that belong before or behind the
/// controls around them.
class LayerSort : public Component {
    SETTINGS(LayerSort, order)
    void OnStart() override {
        SortingGroup& group = Node().GetOrAdd<SortingGroup>();
        group.Set(group.Layer(), order);
    }
    int order = 0;
};
COMPONENT(LayerSort)
}
