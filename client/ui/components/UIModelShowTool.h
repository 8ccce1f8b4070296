#pragma once
#include "engine/scene/Camera.h"

class RenderTexture;

/// How a model is shown. Measures are those of the world.
struct ModelShowSettings {
    std::string_view layerName = "UI"; // all that the camera sees
    bool orthographic = true;
    std::optional<float> orthographicSize; // 0.72 when not said, else the field of view as well
    Color backgroundColor{0, 0, 0, 0};
    Vec3 localPosition{0, 0, 10}, eulerAngles{0, 180, 0}, localScale{1, 1, 1};
    Vec2 texSize{512, 512}; // pixels
    float nearClippingPlane = 0.2f, farClippingPlane = 20;
};

/// A model with its camera and its picture. It stands on the object that holds all of this.
class UIModelShowData : public Component {
public:
    Ref<Scenode> root, model;
    Ref<Camera> camera;
    std::shared_ptr<RenderTexture> renderTexture;

    /// Puts another model into the place of this one.
    void ChangeModel(std::string_view modelName);
    void Dispose();

private:
    friend class UIModelShowTool;
    void SetModel(std::string_view modelName, int layer);
};

/// Shows models inside the flat interface. Each stands far away from the scene before a camera of its own, whose
/// picture a `RawImage` shows:
///
///     const auto hero = UIModelShowTool::CreateModelData("HeroModel", {.orthographicSize = 6});
///     Root().hero_rawimg->SetPicture(hero->renderTexture);
///     UIModelShowTool::AddDrag(Root().hero_rawimg->Node(), *hero->model);
///     …
///     UIModelShowTool::DisposeModelShow(hero);
///
/// A model is a template that looks along its z axis, so a flat one holds its picture turned round. By default it is
/// turned towards the camera.
class UIModelShowTool {
public:
    static Ref<UIModelShowData> CreateModelData(std::string_view templateName, const ModelShowSettings& settings = {});
    /// One that stands alone, in a place with room for a single model and with settings of its own. `Dispose` ends it.
    static Ref<UIModelShowData> Create(std::string_view templateName);
    static void DisposeModelShow(const Ref<UIModelShowData>& data);
    /// Puts all of them so far apart that no camera sees another's model.
    static void ResetModelShowPosition();

    /// Lets players turn a model about its upright axis by dragging over an object of the interface. Other listeners to
    /// that object's pointers go.
    static void AddDrag(Scenode& uiObj, Scenode& modelObj);

private:
    static UIModelShowData& Build(std::string name, std::string_view templateName, const ModelShowSettings& settings);
};

/// Turns its object by drags, a degree for each pixel.
class ModelRotate : public Component {
public:
    float rotateSpeed = 1;
    void OnDrag(Vec2 delta);

private:
    SETTINGS(ModelRotate, rotateSpeed)
};
