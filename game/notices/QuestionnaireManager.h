#pragma once

/// The questionnaire that players are asked to fill in. Its address and its reward are in GCQuestionAddressBuf.
struct QuestionnaireManager {
    /// Whether there is nothing more to get: its reward was taken, or the server has none.
    static bool GetRewardGeted();
};
