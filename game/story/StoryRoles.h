#pragma once
#include "engine/object/Math.h"
#include "engine/ui/Image.h"
#include <map>
#include <vector>

struct func_roleCSVData;

/// The figures on a story's stage, each known by its picture's number. They stand on the stage's lower edge.
class StoryRoles {
public:
    explicit StoryRoles(Ref<Scenode> stage) : m_stage(std::move(stage)) {}

    /// Puts everybody whom the rows name in his place. Who is new stays out of sight until an effect shows him.
    void Place(const std::vector<const func_roleCSVData*>& rows);
    /// Runs the effects that belong to a pass. Answers whether a move or a fade has begun that the next pass waits for.
    bool Play(const std::vector<const func_roleCSVData*>& rows, int pass);
    /// Everybody but the speaker steps back into the shade; 0 leaves nobody there.
    void Light(int speaker);
    void Clear();

private:
    bool Play(Image& role, const func_roleCSVData& row, int pass, int effect);

    Ref<Scenode> m_stage;
    std::map<int, Ref<Image>> m_roles;
};
