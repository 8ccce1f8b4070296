#include "client/ui/lists/UIList.h"
#include "client/motion/AnimSystem.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/lists/CircularList.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include <cmath>

namespace {
struct CellControls : Component {
    CellControls() { ++s_cells; }
    ~CellControls() override { --s_cells; }

    std::shared_ptr<void> controls;
    static inline int s_cells = 0;
};
}

void UIListBase::Discard(Scenode& cell) {
    AnimSystem::StopAnim(cell);
    cell.Destroy();
}

void UIListBase::KeepWith(Scenode& cell, std::shared_ptr<void> controls) {
    cell.Add<CellControls>().controls = std::move(controls);
}

void UIListBase::Init(Ref<ScrollView> scrollView, std::shared_ptr<const Template> chileRes, Ref<UIRect> content) {
    if (m_chileRes) return;
    ChangeNode(std::move(scrollView), std::move(content));
    m_chileRes = std::move(chileRes);
}

void UIListBase::ChangeNode(Ref<ScrollView> scrollView, Ref<UIRect> content) {
    if (m_scrollView == scrollView) return;
    if (m_recycled) throw std::runtime_error("a list without limits stays in its scroll view");
    m_content = content ? std::move(content) : scrollView->Content();
    m_scrollView = std::move(scrollView);
}

UIListBase::~UIListBase() {
    if (m_recycled) m_recycled->Init({});
}

void UIListBase::SetUnlimitedList() {
    if (m_recycled) return;
    if (m_count > 0) throw std::runtime_error("a list that has cells already keeps one for each entry");
    m_recycled = m_scrollView->Node().Add<CircularList>();
    m_recycled->SetCell(m_chileRes);
    m_recycled->Init([this](Scenode& cell, int number) { RefreshCell(cell, number - 1); });
}

void UIListBase::SetChoice(int choice) {
    if (std::exchange(m_choice, choice) != choice) m_scrollView->SetPosition({0, 1});
}

void UIListBase::ShowEntries() { m_recycled->ShowList(m_count); }
Ref<Scenode> UIListBase::CellOf(int index) const { return m_recycled->GetCell(index + 1); }

Scenode& UIListBase::MakeCell() const {
    constexpr int MostCells = 20'000; // of all lists: a short message can name many, each with a list of its own
    if (CellControls::s_cells >= MostCells) throw std::runtime_error("no screen has so many cells");
    Scenode& cell = m_chileRes->Create(m_content->Node());
    cell.SetLocalScale({1, 1, 1});
    LanguageManage::Instance().ChangeLanguage(cell);
    return cell;
}
Ref<GridLayout> UIListBase::Grid() const { return m_content->Node().Get<GridLayout>(); }

void UIListBase::ChangeH() {
    if (const Ref<GridLayout> grid = Grid())
        m_content->SetSize(
            {(grid->CellSize().x + grid->Spacing().x) * static_cast<float>(m_count), m_content->Size().y});
}

void UIListBase::ChangeW() {
    const Ref<GridLayout> grid = Grid();
    if (!grid) return;
    const Vec2 cell = grid->CellSize() + grid->Spacing();
    const float fitting = UIRect::Of(m_scrollView->Node())->Size().x / (cell.x + grid->Around().Sum().x);
    const float columns = m_scrollView->IsHorizontal() ? std::ceil(fitting) + 2 : std::floor(fitting);
    const float height = cell.y * std::ceil(static_cast<float>(m_count) / std::max(columns, 1.0f));
    Log::Info(height);
    m_content->SetSize({m_content->Size().x, height});
}
