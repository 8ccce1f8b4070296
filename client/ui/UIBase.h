#pragma once
#include "client/events/GlobalEvent.h"
#include "engine/object/Scenode.h"
#include <map>
#include <optional>

class AnimData;
class Button;
class GuideHeightLightComponent;
class Image;
class InputEventRegisterInfo;
class InputUILongPressEvent;
class InputUIOnBeginDragEvent;
class InputUIOnClickEvent;
class InputUIOnDragEvent;
class InputUIOnEndDragEvent;
class UIModelShowData;
struct ModelShowSettings;

/// A part of a window that is set up and taken down together with it.
class UILifeCycleInterface : public Component {
public:
    /// `UIEventKey` is that of the window or item around it, `id` tells it from its neighbours.
    virtual void Init(std::string_view uiEventKey, int id) = 0;
    virtual void Dispose() = 0;
};

/// A window, or an item inside one: it finds its objects by their names, and removes all listeners, tweens and items
/// that it has started when it ends.
///
/// Its objects are all those below it; what stands below an item belongs to that item alone. The template may name
/// them one by one instead, in `objectList`.
class UIBase : public UILifeCycleInterface {
public:
    ~UIBase() override;
    void Init(std::string_view parentEventKey, int id) override;
    void Dispose() override;

    int UIID() const { return m_UIID; }
    /// The object's name; items carry that of everything around them before it.
    const std::string& UIName() const { return m_UIName.empty() ? Node().Name() : m_UIName; }
    /// What tells it from all others of its name: "BagWindow@0".
    std::string UIEventKey() const { return Str(UIName(), '@', m_UIID); }

    /// The object of that name; throws when there is none. Objects made later are not among them.
    Scenode& GetScenode(std::string_view name) const;
    bool HaveObject(std::string_view name) const;
    /// A part of the object of that name: `Get<Button>("close_btn")`. Throws when it has none.
    template<class T> T& Get(std::string_view name) const {
        if (const Ref<T> part = GetScenode(name).template Get<T>()) return *part;
        throw std::runtime_error(Str(" Get", TypeName<T>(), " ->", name, "<- is Null !"));
    }

    // Handlers stay until the window closes. Those of gestures are known by the names of window and control, so that
    // recorded input finds them again; `parm` tells controls of one name apart. A second one under the same names takes
    // the place of the first.
    void AddEventListener(const EventKey& event, EventHandle handle);
    void AddOnClickListener(std::string_view buttonName, Handler<const InputUIOnClickEvent&> callback,
                            const std::string& parm = "");
    void AddOnClickListener(Button& button, const std::string& compName, Handler<const InputUIOnClickEvent&> callback,
                            const std::string& parm = "");
    /// For objects with a `LongPressAcceptor`: hears of the press, of its first second and of the release.
    void AddLongPressListener(const std::string& compName, Handler<const InputUILongPressEvent&> callback,
                              const std::string& parm = "");
    // For objects with a `DragAcceptor`.
    void AddBeginDragListener(const std::string& compName, Handler<const InputUIOnBeginDragEvent&> callback,
                              const std::string& parm = "");
    void AddOnDragListener(const std::string& compName, Handler<const InputUIOnDragEvent&> callback,
                           const std::string& parm = "");
    void AddEndDragListener(const std::string& compName, Handler<const InputUIOnEndDragEvent&> callback,
                            const std::string& parm = "");
    // Throw when there is none.
    void RemoveOnClickListener(const std::string& compName, const std::string& parm = "");
    void RemoveLongPressListener(const std::string& compName, const std::string& parm = "");
    /// Starts a handler of any gesture: `InputUIEventProxy` has them.
    void AddInputListener(InputEventRegisterInfo listener);
    virtual void RemoveAllListener();

    /// `component` is set up and disposed of together with this one.
    void AddLifeCycleComponent(UILifeCycleInterface& component);
    /// Stops the tween when this one ends.
    void AddAnimData(Ref<AnimData> animData);
    void CleanAnim();

    /// "\\n" in the content starts a new line.
    void SetText(std::string_view name, std::string content);
    /// The text of a key of `LanguageManager`, with its places filled.
    void SetTextByLanguage(std::string_view name, std::string_view contentID,
                           const std::vector<std::optional<std::string>>& params = {},
                           std::string moduleName = "default");
    /// The same by the key's full name: "default/ok".
    void SetTextByLanguagePath(std::string_view name, std::string_view languagePath,
                               const std::vector<std::optional<std::string>>& params = {});
    /// An unknown name is logged and changes nothing.
    void SetImageSprite(Image& image, std::string_view spriteName, bool isNativeSize = false);
    void SetImageSprite(std::string_view name, std::string_view spriteName, bool isNativeSize = false);
    void SetActive(std::string_view name, bool isShow) { GetScenode(name).SetActive(isShow); }

    /// Shows a model inside the flat interface, until it is removed or this one ends. `{}` takes all settings as usual;
    /// `UIModelShowTool` says more.
    Ref<UIModelShowData> CreateModelShow(std::string_view modelName, const ModelShowSettings& settings);
    /// The same in the `RawImage` of that name.
    Ref<UIModelShowData> SetRawImageByModelShowCamera(std::string_view rawimageName, std::string_view modelName,
                                                      const ModelShowSettings& settings);
    void RemoveModelShowCamera(const Ref<UIModelShowData>& data);
    void CleanModelShowCameraList();

    // Items: parts made from templates of their own, which end with this one.
    UIBase& CreateItem(std::string_view itemName, Scenode& parent, bool isActive = true);
    UIBase& CreateItem(std::string_view itemName, std::string_view parentName) {
        return CreateItem(itemName, GetScenode(parentName));
    }
    UIBase& CreateItem(const Scenode& original, Scenode& parent, bool isActive = true);
    /// Makes an object that stands in its place already an item.
    UIBase& SetItem(Scenode& item);
    void DestroyItem(UIBase& item, bool isSetInactive = true);
    /// Parks its object only after so many seconds.
    void DestroyItem(UIBase& item, float seconds);
    void CleanItem(bool isSetInactive = true);
    /// Among the items of that name, counted from 1.
    UIBase& GetItemByIndex(std::string_view itemName, int index) const;
    UIBase& GetItemByKey(std::string_view uiEventKey) const;
    bool GetItemIsExist(std::string_view itemName) const;
    const std::vector<Ref<UIBase>>& Items() const { return m_ChildList; }

    /// What the tutorial can point at: "card_list.card[2].buy_btn" is the object "buy_btn" of the item "card" number 2
    /// of the part "card_list". Items of a name count from 0, and from −1 backwards. None, and a line in the log, when
    /// there is no such item.
    Ref<Scenode> GetGuideDynamicCreateItem(std::string_view path) const;
    /// Lifts an object over the rest of the screen, also over the cover that the tutorial draws on the camera
    /// "GuideUI". None when it is lifted already.
    Ref<GuideHeightLightComponent> SetGuideMode(Scenode& go, int order = 1);
    Ref<GuideHeightLightComponent> SetGuideMode(std::string_view path, int order = 1);
    void CancelGuideModel(const Ref<Scenode>& go);
    /// For this one and all its items.
    void ClearGuideModel();
    std::vector<Ref<Scenode>> GetHeightLightObjects() const;

    // Between places in the world and on the canvas of a camera.
    Vec3 WorldPosToUIPos(Vec3 worldPos, std::string_view cameraKey = "") const;
    Vec3 UIPosToWorldPos(Vec3 uiPos, std::string_view cameraKey = "") const;

protected:
    SETTINGS(UIBase, m_objectList)
    virtual void OnInit() {}
    virtual void OnUIDestroy() {}

private:
    friend class UIWindowBase;
    using ObjectTable = std::map<std::string, Ref<Scenode>, std::less<>>;
    std::vector<Ref<Scenode>> Objects() const;
    void CreateObjectTable() const;
    const ObjectTable& Table() const;
    void InitParts(std::vector<Ref<UILifeCycleInterface>>& known);
    void End(UIBase& item);
    bool RemoveInputListener(const std::string& eventKey);
    Ref<Scenode> FindTarget(std::string_view path) const;

    std::vector<Ref<Scenode>> m_objectList;
    mutable std::optional<ObjectTable> m_objects; // once somebody has asked for one
    std::vector<Ref<UILifeCycleInterface>> m_lifeComponent;
    std::vector<EventHandRegisterInfo> m_EventListeners;
    std::vector<std::shared_ptr<InputEventRegisterInfo>> m_inputListeners;
    std::vector<Ref<AnimData>> m_animDataList;
    std::vector<Ref<UIModelShowData>> m_modelList;
    std::vector<Ref<UIBase>> m_ChildList;
    std::vector<Ref<GuideHeightLightComponent>> m_highlights;
    int m_childUIIndex = 0;
    std::string m_UIName;
    int m_UIID = 0;
};
