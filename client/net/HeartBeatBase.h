#pragma once

/// Asks the server at a fixed distance whether it is still there, and gives up when no answer has come for a little
/// more than twice that time. Counts milliseconds.
class HeartBeatBase {
public:
    static constexpr const char* HeartBeatMT = "HB";
    enum class Beat { Wait, Send, Break };

    /// Below 0 it is 3000.
    explicit HeartBeatBase(float spaceTime) : m_heatBeatSendSpaceTime(spaceTime < 0 ? 3000 : spaceTime) { Reset(); }
    /// As at the beginning of a connection.
    void Reset() {
        m_sendHeatBeatTimer = m_heatBeatSendSpaceTime;
        ResetReceviceTimer();
    }
    void OnAnswer() { m_hasAnswer = true; }

    /// What to do after so much more time.
    Beat Step(float elapsed) {
        if (m_hasAnswer)
            ResetReceviceTimer();
        else
            m_receviceHeatBeatTimer -= elapsed;
        m_hasAnswer = false;
        if (m_receviceHeatBeatTimer <= 0) return Beat::Break;
        if (m_sendHeatBeatTimer > 0) {
            m_sendHeatBeatTimer -= elapsed;
            return Beat::Wait;
        }
        m_sendHeatBeatTimer = m_heatBeatSendSpaceTime;
        return Beat::Send;
    }

private:
    void ResetReceviceTimer() { m_receviceHeatBeatTimer = 2 * m_heatBeatSendSpaceTime + 1000; }

    float m_heatBeatSendSpaceTime, m_sendHeatBeatTimer = 0, m_receviceHeatBeatTimer = 0;
    bool m_hasAnswer = false;
};
