#include "client/toolbox/scene/ControlPlus.h"

namespace {
/// Shows the characters of critical hits on a picture, to look at.
class ArtTexttest : public Component {
    SETTINGS(ArtTexttest, img)
    void OnStart() override { TextPlus::GetArtText(img->Node(), "*-9999").SetTint(Color()); }
    Ref<Image> img;
};
COMPONENT(ArtTexttest)
}
