/*
 * Takes square roots bit by bit and looks up sines and angles in tables. Floating point serves
 * just to fill each table, on the first call that needs it, with values rounded to
 * ten-thousandths. Every lookup after that scales its argument to an index with whole numbers, so
 * the table's step limits the precision.
 */
#include "engine/object/Str.h"
#include "spare/arena/maths/VFactor.h"
#include <array>
#include <cmath>
#include <numbers>

namespace {
constexpr int Unit = 10000; // what tables count in

template<size_t Count, class Function> std::array<int, Count> Tabulate(Function function) {
    std::array<int, Count> table;
    for (size_t k = 0; k < Count; ++k) table[k] = static_cast<int>(std::lround(function(static_cast<int>(k)) * Unit));
    return table;
}

namespace AcosLookupTable {
constexpr int COUNT = 1024, HALF_COUNT = COUNT / 2;
}
namespace Atan2LookupTable {
constexpr int DIM = 128, COUNT = DIM * DIM;
}
namespace SinCosLookupTable {
constexpr int COUNT = 4096, MASK = COUNT - 1, QUARTER = COUNT / 4;
constexpr int64_t NOM_MUL = int64_t{COUNT} * Unit;

VFactor Sin(VFactor angle, int ahead) {
    static const auto table = Tabulate<COUNT>([](int k) { return std::sin(2 * std::numbers::pi * k / COUNT); });
    const int64_t den = IntMath::Times(angle.den, VFactor::twoPi.nom);
    // Scales a full turn to COUNT entries: 31416/10000 gives 2048. The mask below wraps negative
    // angles and further turns, and cos reads the same table a quarter ahead.
    const int64_t index = den == 0 ? 0 : IntMath::Times(angle.nom, NOM_MUL) / den;
    return {table[static_cast<size_t>((index + ahead) & MASK)], Unit};
}
}
}

uint32_t IntMath::Sqrt64(uint64_t a) {
    uint64_t twiceRoot = 0, rest = 0;
    // Takes two bits of `a` for each bit of the root, highest first. For 10 the pairs are 2 and 2,
    // twiceRoot goes from 2 to 6, and the root is 3.
    for (int pair = (static_cast<int>(std::bit_width(a)) - 1) / 2 * 2; pair >= 0; pair -= 2) {
        twiceRoot *= 2;
        rest = rest << 2 | (a >> pair & 3);
        if (twiceRoot < rest) {
            rest -= twiceRoot + 1;
            twiceRoot += 2;
        }
    }
    return static_cast<uint32_t>(twiceRoot / 2);
}

int64_t IntMath::SqrtLong(int64_t a) { return a < 1 ? 0 : Sqrt64(static_cast<uint64_t>(a)); }

VFactor IntMath::atan2(int y, int x) {
    using namespace Atan2LookupTable;
    static const auto table = Tabulate<COUNT>([](int k) { return std::atan2(k / DIM, k % DIM); });
    const int64_t right = std::abs(int64_t{x}), up = std::abs(int64_t{y}), longer = Max(right, up);
    // The longer side becomes 127, the last row or column. For (0, 0) Divide gives 0, and so the
    // angle is 0.
    const int64_t column = Divide((DIM - 1) * right, longer), row = Divide((DIM - 1) * up, longer);
    const int angle = table[static_cast<size_t>(row * DIM + column)];
    // The table covers one quarter; the signs mirror it. For x = y = -1, 7854 becomes 23562 and
    // then -23562.
    const int aboveX = x < 0 ? static_cast<int>(VFactor::pi.nom) - angle : angle;
    return {y < 0 ? -aboveX : aboveX, Unit};
}

VFactor IntMath::acos(VFactor cosine) {
    using namespace AcosLookupTable;
    static const auto table =
        Tabulate<COUNT + 1>([](int k) { return std::acos(static_cast<double>(k - HALF_COUNT) / HALF_COUNT); });
    // A cosine of 1/2 is 256 steps above the middle, entry 768. The clamp below keeps cosines
    // beyond 1 or -1 inside the table.
    const int64_t step = Divide(Times(HALF_COUNT, cosine.nom), cosine.den);
    return {table[static_cast<size_t>(Clamp(HALF_COUNT + step, 0, COUNT))], Unit};
}

VFactor IntMath::sin(VFactor angle) { return SinCosLookupTable::Sin(angle, 0); }
VFactor IntMath::cos(VFactor angle) { return SinCosLookupTable::Sin(angle, SinCosLookupTable::QUARTER); }

int VFactor::integer() const {
    // Dividing the lowest 64-bit number by -1 would overflow, so that case wraps through Times.
    return static_cast<int>(den == 0 ? 0 : den == -1 ? IntMath::Times(nom, -1) : nom / den);
}

void VFactor::strip() {
    const auto isLarge = [](int64_t n) {
        constexpr int64_t Upper = 0xffffff;
        return n > Upper || n < -Upper;
    };
    // Stops as soon as either number is small, so no shift can bring the denominator to 0.
    while (isLarge(nom) && isLarge(den)) {
        nom >>= 1;
        den >>= 1;
    }
}

std::string VFactor::ToString() const { return Str(single()); }
