/*
 * Starts an animation from a hash of keys and loosely typed values and follows it to its end; each
 * value must have the very type its key asks for.
 */
#include "spare/motion/AnimParams.h"
#include "engine/ui/Image.h"
#include "tests/client/ClientTest.h"

using AnimParamsTest = ClientTest;

TEST_F(AnimParamsTest, TakesParametersByKey) {
    using enum AnimParamType;
    std::string calls;
    Scenode& node = Scenode::Create("picture");
    node.Add<UIRect>();
    const Image& picture = node.Add<Image>();
    // Through using enum the plain name CallBack means the key, so the callback type needs the
    // leading ::.
    AnimParamHash params{{AnimParamType::AnimType, AnimType::WIXEL_Alpha},
                         {GameObj, Ref<Scenode>(node)},
                         {FromFloat, 0.0f},
                         {ToFloat, 0.5f},
                         {Time, 1.0f},
                         {AnimParamType::CallBack, ::CallBack<>([&] { calls += '!'; })}};
    const Ref<AnimData> anim = ValueTo(params);
    Engine::Step(0.5f);
    // Half of the second has passed, so alpha is halfway from 0 to 0.5.
    EXPECT_EQ(picture.Tint().a, 0.25f);
    Engine::Step(0.5f);
    EXPECT_EQ(calls, "!");
    params[Time] = 1; // not a float
    EXPECT_THROW(ValueTo(params), std::bad_any_cast);
}
