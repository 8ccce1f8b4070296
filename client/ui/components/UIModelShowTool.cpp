/*
 * Renders models into textures that the flat interface can show. Build nests camera, root and
 * model below one holder, so moving the holder moves them all and the picture stays the same.
 * CreateModelData also enters the holder in a list shared through Service, and
 * ResetModelShowPosition spaces that list out after each creation or disposal. Create leaves its
 * holder out of the list and moves the camera to a fixed place instead.
 */
#include "client/ui/components/UIModelShowTool.h"
#include "client/assets/ScenodeManager.h"
#include "client/ui/components/ScenodeLuaHelper.h"
#include "engine/input/EventTrigger.h"
#include "engine/object/Service.h"
#include "engine/render/Texture.h"

COMPONENT(ModelRotate)

namespace {
constexpr Vec3 StartPosition{5000, 5000, 5000}, ShowSpace{0, 20, 0};
constexpr float OrthographicSize = 0.72f, FieldOfView = 60, CameraDepth = 100;

struct State {
    std::vector<Ref<UIModelShowData>> modelShowList;
};
}

// The root carries the offset, turn and scale of the settings, so the model itself gets neutral
// values and a later model stands just as the first did.
void UIModelShowData::SetModel(std::string_view modelName, int layer) {
    model = ScenodeManager::CreateScenode(modelName, root);
    model->SetLocalPosition({});
    model->SetLocalEuler({});
    model->SetLocalScale({1, 1, 1});
    model->SetLayer(layer, true);
}

void UIModelShowData::ChangeModel(std::string_view modelName) {
    const Ref<Scenode> old = model; // kept when there is no such template
    SetModel(modelName, old->Layer());
    ScenodeManager::DestroyScenode(old);
}

void UIModelShowData::Dispose() {
    if (model) ScenodeManager::DestroyScenode(model);
    Node().Destroy();
}

UIModelShowData& UIModelShowTool::Build(std::string name, std::string_view templateName,
                                        const ModelShowSettings& settings) {
    const int layer = LayerLuaHelper::NameToLayer(settings.layerName);
    Scenode &top = Scenode::Create(std::move(name)), &eye = Scenode::Create("Camera", top);
    UIModelShowData& data = top.Add<UIModelShowData>();
    data.root = Scenode::Create("Root", eye);
    data.root->SetLocalPosition(settings.localPosition);
    data.root->SetEuler(settings.eulerAngles);
    data.root->SetLocalScale(settings.localScale);
    try {
        data.SetModel(templateName, layer);
    } catch (...) { // an unknown template leaves nothing behind
        top.Destroy();
        throw;
    }

    // Whole pixels between 1 and 4096 a side: 512.7 gives 512, and 0 gives 1.
    const auto pixels = [](float length) { return std::clamp(static_cast<int>(length), 1, 4096); };
    data.renderTexture = std::make_shared<RenderTexture>(pixels(settings.texSize.x), pixels(settings.texSize.y));
    Camera& camera = eye.Add<Camera>();
    camera.SetTarget(data.renderTexture);
    camera.SetClearColor(settings.backgroundColor);
    camera.SetOrthographic(settings.orthographic);
    camera.SetOrthographicSize(settings.orthographicSize.value_or(OrthographicSize));
    camera.SetFieldOfView(settings.orthographicSize.value_or(FieldOfView));
    camera.SetDepth(CameraDepth);
    camera.SetClip(settings.nearClippingPlane, settings.farClippingPlane);
    // One bit for one layer: layer 5 gives the mask 32, and objects on other layers stay out of
    // the picture.
    camera.SetCullingMask(1u << layer);
    data.camera = camera;
    return data;
}

Ref<UIModelShowData> UIModelShowTool::CreateModelData(std::string_view templateName,
                                                      const ModelShowSettings& settings) {
    UIModelShowData& data = Build("UIShowModelCamera", templateName, settings);
    Service<State>().modelShowList.emplace_back(data);
    ResetModelShowPosition();
    return data;
}

Ref<UIModelShowData> UIModelShowTool::Create(std::string_view templateName) {
    UIModelShowData& data = Build("UIModelShow", templateName,
                                  {.backgroundColor = {0, 0, 0, 0.019607844f},
                                   .localPosition = {0, 0, 100},
                                   .nearClippingPlane = 0.3f,
                                   .farClippingPlane = 1000});
    // The root hangs below the camera, so the model moves along and keeps its distance of 100.
    data.camera->Node().SetLocalPosition({0, 5000, 0});
    return data;
}

// Dispose destroys the holder, which turns its entry in the list to null; the reset then drops
// that entry and closes the gap.
void UIModelShowTool::DisposeModelShow(const Ref<UIModelShowData>& data) {
    if (data) data->Dispose();
    ResetModelShowPosition();
}

void UIModelShowTool::ResetModelShowPosition() {
    auto& list = Service<State>().modelShowList;
    std::erase(list, nullptr);
    // The place follows from the index: the first holder stands at height 5000, the second at
    // 5020, the third at 5040.
    for (size_t i = 0; i < list.size(); ++i)
        list[i]->Node().SetPosition(StartPosition + ShowSpace * static_cast<float>(i));
}

void UIModelShowTool::AddDrag(Scenode& uiObj, Scenode& modelObj) {
    EventTrigger& trigger = uiObj.GetOrAdd<EventTrigger>();
    trigger.Clear();
    // The trigger can outlive the model, so the handler tests its Ref. After ChangeModel, drags do
    // nothing until AddDrag is called with the new model.
    trigger.Add(PointerAct::Drag, [rotate = Ref(modelObj.GetOrAdd<ModelRotate>())](const PointerEvent& event) {
        if (rotate) rotate->OnDrag(event.delta);
    });
}

void ModelRotate::OnDrag(Vec2 delta) { Node().SetLocalEuler(Node().LocalEuler() + Vec3{0, -delta.x * rotateSpeed, 0}); }
