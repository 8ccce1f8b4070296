#include "game/story/StoryPlayer.h"
#include "client/events/EventFactoryClass.h"
#include "client/platform/phone/BuryManager.h"
#include "client/texts/LanguageManage.h"
#include "client/toolbox/scene/ResLoadManage.h"
#include "game/player/AttributeManager.h"
#include "game/story/StoryEvents.h"
#include "game/story/StoryTables.h"

namespace {
constexpr float TitleTime = 2, BackdropTime = 2, RoleTime = 0.9f;
constexpr float PauseTime = 0.5f;
constexpr int RolePasses = 5;
constexpr int NextInOrder = -2;

using Facts = std::vector<std::pair<std::string, std::string>>;
/// What the player does, and where in the story.
void Report(std::string_view mark, Facts facts) {
    const PlotManage& story = PlotManage::Instance();
    facts.emplace_back("session_id", Str(story.SubsectionIndex));
    facts.emplace_back("talk_id", Str(story.SessionIndex()));
    if (mark != "plot_skip") facts.emplace_back("time", ResLoadManage::GetTimeStamp());
    BuryManager::Send("game_event", mark, facts);
}

/// The words of a line: "#n" breaks it, "#myname" is the player's name.
std::string OrganizeConversationContent(std::string_view text) {
    return ReplaceAll(ReplaceAll(text, "#myname", AttributeManager::Name()), "#n", "\n");
}
}

StoryPlayer::StoryPlayer(StoryStage& stage, float autoplayPause) : m_stage(stage), m_autoplayPause(autoplayPause) {
    PlotManage::Instance().Moved.Add(*this, &StoryPlayer::Follow);
}

void StoryPlayer::Start() {
    m_state = PlotState::Start;
    m_isRunning = true;
    m_isAutoplay = m_isPaused = m_hasChoices = m_hasShown = false;
    m_next = nullptr;
    m_now = 0;
    m_faded = 0;
    Advance();
}

void StoryPlayer::Abort() {
    m_isRunning = false;
    m_next = nullptr;
    if (m_state != PlotState::Over) PlotManage::Instance().SessionIndexOver();
    m_state = PlotState::Over;
}

void StoryPlayer::Update(float seconds) {
    constexpr double Rounding = 1e-4; // of sums of frames
    if (!m_isRunning || m_isPaused) return;
    m_now += seconds;
    m_hasShown = false;
    if (m_state == PlotState::Typewriter) {
        const size_t written = m_line.After(m_now - m_lineBegan).size();
        m_stage.Write(m_line.Text(), written);
        if (written > 0 && written == m_line.Text().size()) m_state = PlotState::TypewriterOver;
    }
    if (m_next && m_now >= m_due - Rounding) (this->*std::exchange(m_next, nullptr))();
}

void StoryPlayer::After(float seconds, Step next) {
    if (seconds <= 0) return (this->*next)();
    m_due = m_now + seconds;
    m_next = next;
}

void StoryPlayer::Advance() {
    if (!m_hasShown) return EventFactoryClass::Broadcast(OP_SESSION_INDEX_NEXT);
    // Sessions without a pause may lead round in a circle: each gets a frame of its own.
    m_due = m_now;
    m_next = &StoryPlayer::Advance;
}

void StoryPlayer::Follow() {
    if (!m_isRunning || m_faded > 0) return;
    m_next = nullptr;
    if (PlotManage::Instance().SessionIndex() >= 0) return ShowSession();
    m_state = PlotState::Over;
    m_hasChoices = m_isPaused = false;
    m_stage.End();
    FadeOut();
}

void StoryPlayer::ShowSession() {
    m_hasShown = true;
    m_session = PlotManage::Instance().Session();
    m_stage.Prepare(m_session);
    const std::string title = m_session.bg ? LanguageManage::GetLang(m_session.bg->title) : std::string();
    if (!title.empty()) m_state = PlotState::TitleAlpha;
    m_stage.ShowTitle(title);
    After(title.empty() ? 0 : TitleTime, &StoryPlayer::ShowBackdrop);
}

void StoryPlayer::ShowBackdrop() {
    const int effect = m_session.bg ? m_session.bg->effect : 0;
    if (effect != 0) m_stage.MoveBackdrop(effect);
    const bool isLong = effect == BackdropEffect::Rise || effect == BackdropEffect::Drop;
    if (isLong) m_state = PlotState::bg_Move;
    After(isLong ? BackdropTime : 0, &StoryPlayer::ShowRolesOrCG);
}

void StoryPlayer::ShowRolesOrCG() {
    switch (m_session.session ? m_session.session->role_or_cg : 0) {
    case SessionPart::RolesWithoutCG: m_stage.HideCG(); [[fallthrough]];
    case SessionPart::Roles:
        m_state = PlotState::RoleShow;
        m_pass = 0;
        return PassRoles();
    case SessionPart::CG: {
        const int effect = m_session.cg ? m_session.cg->effect_type : 0;
        m_state = effect == CGEffect::Film     ? PlotState::CGVideo
                  : effect == CGEffect::Figure ? PlotState::CGKavro
                                               : PlotState::CGImg;
        return After(m_session.cg ? m_stage.ShowCG(*m_session.cg) : 0, &StoryPlayer::EndCG);
    }
    default: return ShowLine();
    }
}

void StoryPlayer::PassRoles() {
    while (m_pass < RolePasses)
        if (m_stage.PlayRoles(m_session, m_pass++)) return After(RoleTime, &StoryPlayer::PassRoles);
    ShowLine();
}

void StoryPlayer::EndCG() {
    if (m_state != PlotState::CGVideo) return ShowLine();
    m_stage.HideCG(); // a film has no line of its own
    m_state = PlotState::Start;
    Advance();
}

void StoryPlayer::ShowLine() {
    const float voice = m_stage.Speak(m_session.box);
    if (!m_session.box) return ShowChoices();
    m_line = StoryLine(OrganizeConversationContent(LanguageManage::GetLang(m_session.box->conversation_content)));
    m_lineBegan = m_now;
    m_state = PlotState::Typewriter;
    After(std::max(m_line.Length() + (m_isAutoplay ? m_autoplayPause : PauseTime), voice), &StoryPlayer::EndLine);
}

void StoryPlayer::EndLine() {
    m_state = PlotState::Options;
    ShowChoices();
}

void StoryPlayer::ShowChoices() {
    static const std::vector<std::string> None;
    const auto& choices = m_session.session ? m_session.session->Options : None;
    m_hasChoices = !choices.empty();
    m_stage.ShowChoices(choices);
    if (!m_isAutoplay) Report("plot_talk", {{"action", "show"}});
    if (m_hasChoices) return;
    m_state = PlotState::Start;
    if (m_isAutoplay) Advance();
}

void StoryPlayer::WriteWholeLine() {
    m_next = nullptr;
    m_state = PlotState::TypewriterOver;
    m_stage.Write(m_line.Text(), m_line.Text().size());
}

void StoryPlayer::Tap() {
    if (!m_isRunning || m_isAutoplay) return;
    if (m_state == PlotState::Typewriter) {
        WriteWholeLine();
        ShowChoices();
    } else if (m_state == PlotState::Start) {
        Report("plot_talk", {{"action", "click"}});
        Advance();
    }
}

void StoryPlayer::Choose(size_t choice) {
    if (!std::exchange(m_hasChoices, false)) return;
    const auto& nexts = m_session.session->nexts;
    const int next = choice < nexts.size() ? nexts[choice] : NextInOrder;
    m_state = PlotState::Start;
    m_stage.ShowChoices({});
    if (next == NextInOrder)
        Advance();
    else
        PlotManage::Instance().SetSessionIndex(next);
}

void StoryPlayer::SetAutoplay(bool isAutoplay) {
    m_isAutoplay = isAutoplay;
    Report("plot_auto", {{"action", isAutoplay ? "start" : "end"}});
    if (isAutoplay && m_isRunning && m_state == PlotState::Start) Advance();
}

void StoryPlayer::Pause(bool isPaused) {
    m_isPaused = isPaused;
    m_stage.PauseFilm(isPaused);
}

void StoryPlayer::Skip() {
    if (!m_isRunning || m_state == PlotState::Over) return;
    Report("plot_skip", {{"action", "skip"}, {"type", Str(PlotManage::Instance().PlotID)}});
    if (m_state == PlotState::Typewriter) WriteWholeLine();
    PlotManage::Instance().SessionIndexOver();
}

void StoryPlayer::SkipFilm() {
    Pause(false);
    if (m_state != PlotState::CGVideo) return;
    m_next = nullptr;
    EndCG();
}

void StoryPlayer::FadeOut() {
    while (m_faded < StoryStage::FadingParts)
        if (const float seconds = m_stage.Fade(m_faded++); seconds > 0) return After(seconds, &StoryPlayer::FadeOut);
    m_isRunning = false;
    m_faded = 0;
    m_stage.Leave();
    PlotManage::Instance().Close();
}
