#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace {
/// Gives the fitter on its object the proportions of the object's picture. Templates add it by name.
class AspectRatioFitterHelper : public Component {
    void OnStart() override {
        const Ref<Image> image = Node().Get<Image>();
        const Ref<AspectFitter> fitter = Node().Get<AspectFitter>();
        if (image && fitter && image->Picture() && image->Picture()->size.y > 0)
            fitter->SetRatio(image->Picture()->size.x / image->Picture()->size.y);
    }
};
COMPONENT(AspectRatioFitterHelper)
}
