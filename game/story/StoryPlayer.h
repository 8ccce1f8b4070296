#pragma once
#include "engine/object/Ref.h"
#include "game/story/PlotManage.h"
#include "game/story/StoryLine.h"

/// The screen of a story. Each call shows something at once; some return how long it takes.
class StoryStage {
public:
    virtual ~StoryStage() = default;
    /// Shows what is there from the session's first moment: sounds, backdrop, roles in their places.
    virtual void Prepare(const StorySession& session) = 0;
    /// An empty title hides the card.
    virtual void ShowTitle(const std::string& title) = 0;
    virtual void MoveBackdrop(int effect) = 0;
    /// Each pass runs some of the roles' effects. Returns whether one of them has to be waited for.
    virtual bool PlayRoles(const StorySession& session, int pass) = 0;
    /// Answers with the seconds that it needs, 0 for nothing to show.
    virtual float ShowCG(const func_cgCSVData& cg) = 0;
    virtual void HideCG() = 0;
    virtual void PauseFilm(bool isPaused) = 0;
    /// The box with its speaker, still empty, and the voice. Returns the voice's seconds. Null hides the box.
    virtual float Speak(const func_dialog_boxCSVData* box) = 0;
    /// The line, of which so many bytes are written by now.
    virtual void Write(const std::string& line, size_t written) = 0;
    virtual void ShowChoices(const std::vector<std::string>& choices) = 0;
    /// The story is over: from now on nothing can be pressed.
    virtual void End() = 0;
    static constexpr int FadingParts = 4;
    /// Fades out one part of the screen. Returns the seconds that it takes.
    virtual float Fade(int part) = 0;
    virtual void Leave() = 0;
};

enum class PlotState {
    Start, // waits for a tap
    TitleAlpha = 1,
    bg_Move = 2,
    Typewriter = 4,
    TypewriterOver = 5, // the line stands, its pause lasts
    RoleShow = 9,
    CGVideo = 20,
    CGKavro = 21,
    CGImg = 22,
    Options = 30,
    Over = 99
};

/// Plays the section at which `PlotManage` stands, step by step. Only one step waits at any time, and the end of the
/// story cancels it, so that nothing runs on afterwards.
class StoryPlayer : public Tracked {
public:
    explicit StoryPlayer(StoryStage& stage, float autoplayPause = 1.5f);

    void Start();
    /// Each wait ends in the first frame at or after its time.
    void Update(float seconds);
    /// Ends at once, without fading; for a screen that closes.
    void Abort();

    PlotState State() const { return m_state; }
    bool IsRunning() const { return m_isRunning; }

    /// Completes the line that is being written, or goes on after a whole one.
    void Tap();
    void Choose(size_t choice);
    bool IsAutoplay() const { return m_isAutoplay; }
    /// Goes on by itself after each line. Choices still wait for the player.
    void SetAutoplay(bool isAutoplay);
    void Pause(bool isPaused);
    /// Goes to the end of the section, or of the film.
    void Skip();
    void SkipFilm();

private:
    using Step = void (StoryPlayer::*)();
    void After(float seconds, Step next);
    void Advance();
    void Follow();
    void ShowSession();
    void ShowBackdrop();
    void ShowRolesOrCG();
    void PassRoles();
    void EndCG();
    void ShowLine();
    void EndLine();
    void ShowChoices();
    void WriteWholeLine();
    void FadeOut();

    StoryStage& m_stage;
    const float m_autoplayPause; // after each line
    StorySession m_session;
    StoryLine m_line;
    PlotState m_state = PlotState::Start;
    bool m_isRunning = false, m_isAutoplay = false, m_isPaused = false, m_hasChoices = false;
    bool m_hasShown = false; // a session in this frame
    int m_pass = 0, m_faded = 0;
    double m_now = 0, m_due = 0, m_lineBegan = 0;
    Step m_next = nullptr;
};
