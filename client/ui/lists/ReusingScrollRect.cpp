#include "client/ui/lists/ReusingScrollRect.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ScenodeManager.h"
#include "client/texts/LanguageManage.h"
#include "engine/object/Guard.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"

COMPONENT(ScrollRectInput)
COMPONENT(ReusingScrollRect)

void ScrollRectInput::OnCreate() {
    View().SetMover({this, [this](Vec2 position) {
                         InputUIEventProxy::DispatchScrollEvent(m_UIEventKey, Node().Name(), "", position);
                     }});
}

ScrollView& ScrollRectInput::View() const {
    if (const Ref<ScrollView> view = Node().Get<ScrollView>()) return *view;
    throw std::runtime_error(Str(Node().Name(), " has no scroll view"));
}

void ScrollRectInput::Init(std::string_view uiEventKey, int) {
    m_register.RemoveListener();
    m_UIEventKey = uiEventKey;
    m_register = InputUIEventProxy::GetOnScrollListener(m_UIEventKey, Node().Name(),
                                                        {*this, &ScrollRectInput::OnSetContentAnchoredPosition});
}

void ScrollRectInput::Dispose() { m_register.RemoveListener(); }

void ScrollRectInput::OnSetContentAnchoredPosition(const InputUIOnScrollEvent& e) {
    if (const Ref<UIRect> content = View().Content()) content->SetAnchoredPosition(e.m_pos);
}

void ReusingScrollRect::OnCreate() {
    ScrollRectInput::OnCreate();
    // Comes once a frame, after any number of moves, and when the view has another size.
    View().Moved.AddFor(Ref<const Tracked>(this), [this](Vec2) { SetItemDisplay(); });
}

UIRect& ReusingScrollRect::Content() const {
    if (const Ref<UIRect> content = View().Content()) return *content;
    throw std::runtime_error("SetItemDisplay Exception: content is null !");
}

const ReusingScrollRect::Edge& ReusingScrollRect::Side() const {
    static constexpr Edge Sides[] = {
        {{0, 1}, {1, 1}, {0.5f, 1}, {0, -1}}, // down from the top
        {{0, 0}, {1, 0}, {0.5f, 0}, {0, 1}},  // up from the bottom
        {{0, 0}, {0, 1}, {0, 0.5f}, {1, 0}},  // to the right
        {{1, 0}, {1, 1}, {1, 0.5f}, {-1, 0}}, // to the left
    };
    return Sides[(IsSideways(View()) ? 2 : 0) + (m_isInversion ? 1 : 0)];
}

void ReusingScrollRect::Edge::Place(UIRect& rect, Vec2 length, Vec3 position) const {
    rect.SetPivot(pivot);
    rect.SetAnchors(anchorMin, anchorMax);
    rect.SetSizeDelta(length * Vec2{std::abs(way.x), std::abs(way.y)});
    rect.SetAnchoredPosition3D(position);
}

Vec3 ReusingScrollRect::PositionOf(int index) const { return m_itemSize * Side().way * static_cast<float>(index); }

void ReusingScrollRect::SetItem(std::string_view itemName) {
    if (!m_item || Lower(m_item->Name()) != Lower(itemName)) {
        ReturnItems();
        const std::shared_ptr<const Template> item = ResourceManager::loadScenode(itemName);
        if (!item) throw std::runtime_error(Str("SetItem error dont find :", itemName));
        if (!item->Tree().Get<ReusingScrollItemBase>())
            throw std::runtime_error(Str(itemName, " has no ReusingScrollItemBase"));
        m_item = item;
        m_itemSize = UIRect::Get(m_item->Tree()).SizeDelta();
    }
    Side().Place(Content(), {}, {});
}

void ReusingScrollRect::SetData(std::shared_ptr<const ReusingRows> rows) {
    m_count = [rows] { return rows ? static_cast<int>(rows->size()) : 0; };
    m_rowOf = [rows](int index) { return rows->at(index); };
    ShowData();
}

void ReusingScrollRect::SetData(int count, std::function<ReusingRow(int index)> rowOf) {
    m_count = [count] { return count; };
    m_rowOf = std::move(rowOf);
    ShowData();
}

void ReusingScrollRect::ShowData() {
    ParkAll();
    const Vec3 position = Content().AnchoredPosition3D();
    Side().Place(Content(), m_itemSize * static_cast<float>(Count()), position);
    SetItemDisplay();
}

void ReusingScrollRect::SetItemDisplay(Fills fills) {
    Content(); // must be there

    for (const Ref<Scenode>& view : std::deque(Shown())) // a view may move the list
        if (view) Guard("OnDrag", [&] { view->Get<ReusingScrollItemBase>()->OnDrag(); });
    const float length = IsSideways(View()) ? m_itemSize.x : m_itemSize.y;
    ShowInSight(View(), {.size = length, .step = length, .fromEnd = m_isInversion}, Count(), fills);
}

Scenode& ReusingScrollRect::MakeView() {
    const Ref<Scenode> view = ScenodeManager::CreateScenodeByPool(*m_item, Content().Node());
    LanguageManage::Instance().ChangeLanguage(*view);
    ReusingScrollItemBase& item = *view->Get<ReusingScrollItemBase>();
    // With the list's own name: another one beside it may have such items too.
    const std::string key = Str(EventKey(), '_', Node().Name());
    Guard(view->Name(), [&] { item.Init(key, static_cast<int>(Shown().size())); });
    return *view;
}

void ReusingScrollRect::FillView(Scenode& view, int index) {
    ReusingScrollItemBase& item = *view.Get<ReusingScrollItemBase>();
    item.m_index = index;
    view.SetLocalScale({1, 1, 1});
    Side().Place(UIRect::Get(view), m_itemSize, PositionOf(index));
    item.SetContent(index, m_rowOf(index));
}

void ReusingScrollRect::OnViewShown(Scenode& view) { view.Get<ReusingScrollItemBase>()->OnShow(); }
void ReusingScrollRect::OnViewParked(Scenode& view) { view.Get<ReusingScrollItemBase>()->OnHide(); }

Ref<ReusingScrollItemBase> ReusingScrollRect::GetItem(int index) const {
    const Ref<Scenode> view = ViewOf(index);
    return view ? view->Get<ReusingScrollItemBase>() : nullptr;
}

Vec3 ReusingScrollRect::GetItemAnchorPos(int index) const {
    return PositionOf(index) + m_itemSize * Side().way * 0.5f + Content().LocalPosition();
}

void ReusingScrollRect::SetPos(Vec3 pos) {
    Content().SetAnchoredPosition3D(pos);
    SetItemDisplay();
}

void ReusingScrollRect::StartAnim(Routine anim) {
    m_isReceiveControl = false;
    StartRoutine(std::move(anim));
}

void ReusingScrollRect::ReturnItems() {
    for (const Ref<Scenode>& view : TakeViews())
        if (view) {
            view->Get<ReusingScrollItemBase>()->Dispose();
            ScenodeManager::DestroyScenodeByPool(view);
        }
    if (const auto item = std::exchange(m_item, nullptr)) ResourceManager::DestoryAssetsCounter(*item);
}

void ReusingScrollRect::Dispose() {
    ScrollRectInput::Dispose();
    ReturnItems();
}
