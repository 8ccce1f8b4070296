#pragma once

/// The road of a mission: from the press on "play" through the fight or the story and back to its chapter. It goes on
/// while none of the campaign's windows is open.
struct LevelRoad {
    /// Starts the chosen mission, or offers stamina where it is missing.
    static void Play();
    /// The same, where the player was told this cost.
    static void PlayFor(int cost);
    /// Offers to win the chosen mission again without a fight, once it has been passed.
    static void Sweep();
    /// Whether a mission was asked for and the answer is still due. Back buttons wait for it: the server takes a story
    /// for told once it has answered.
    static bool IsOnWay();

    /// Asks for a chapter, or the present one anew. On the answer its screen takes the place of whatever is open.
    static void OpenChapter(int stageId);
    static void OpenChapter();
    /// On from a mission that was won, in its chapter. Behind the last one the way leads over the map into the next
    /// chapter.
    static void GoOn();
    /// Back to the present chapter, as it was known last until the server tells it anew.
    static void ReturnToChapter();
    /// What a press on a chest of the chapter does: it opens, or says why it doesn't.
    static void PressChest(int chest);
    /// The player has gone elsewhere, or chosen something: the chapter that was asked for no longer comes by itself.
    static void Arrive();
};
