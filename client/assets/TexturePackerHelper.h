#pragma once
#include <memory>

class Sprite;

/// Pictures by the numbers that config tables give them. The table client_atlas says in which sheet each one lies.
class TexturePackerHelper {
public:
    /// Stays loaded for as long as somebody holds it. Null, and a line in the log, when there is none.
    static std::shared_ptr<Sprite> GetSprite(int templateId);
};
