/*
 * Turns a gradient's stops into one list that covers the whole axis from 0 to 1. The stops of one
 * period come from the sampler if it works, else from the shading itself. They are then laid down
 * period after period, every second one reversed when mirrored, and the last is cut at the axis'
 * end.
 */
#include "engine/canvas/AxialShading.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float ShadingTolerance = 0.001f;
constexpr float MaxPeriods = 1000;

std::vector<ShadingStop> sampledStops(const AxialShading& shading, float periodLength) {
    const ShadingSampler* sampler = shading.sampler;
    if (!sampler || !sampler->function || !sampler->context) return shading.stops;
    // Roughly the length rounded up; the cap keeps the conversion within int. A period of 30 gives
    // 10 intervals and 11 stops, one of 4 gives 4 intervals, and a very short one gets 2.
    int length = static_cast<int>(std::min(periodLength, 1e6f) + 1 - ShadingTolerance);
    int intervals = length > 5 ? length / 3 : std::max(length, 2);
    std::vector<ShadingStop> stops(intervals + 1);
    for (int i = 0; i <= intervals; i++)
        stops[i].position = static_cast<float>(i) / static_cast<float>(intervals);
    bool sampled = sampler->function(sampler->context, sampler->parameter, stops.data(),
                                     static_cast<uint32_t>(stops.size()), sampler->value) == 0;
    return sampled ? stops : shading.stops;
}

// Mixes each of the four bytes by itself, so the order of the channels doesn't matter.
uint32_t mixColours(uint32_t from, uint32_t to, float share) {
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        float a = static_cast<float>(from >> shift & 255), b = static_cast<float>(to >> shift & 255);
        mixed |= static_cast<uint32_t>(std::clamp(a + share * (b - a), 0.0f, 255.0f)) << shift;
    }
    return mixed;
}

}

std::vector<ShadingStop> buildShadingStops(const AxialShading& shading) {
    float axisLength = std::hypot(shading.end.x - shading.start.x, shading.end.y - shading.start.y);
    bool repeats = shading.repeatMode != AxialShading::Once && shading.period > 0;
    float periodLength = repeats ? shading.period : axisLength;
    // The divisions below need lengths above zero. Two stops are required even when a sampler
    // replaces them.
    if (axisLength <= ShadingTolerance || periodLength <= ShadingTolerance || shading.stops.size() < 2) return {};

    // May be a fraction: an axis of 100 with a period of 40 has 2.5. Beyond the cap, the 1000
    // periods are stretched over the whole axis.
    float periods = std::min(axisLength / periodLength, MaxPeriods);
    std::vector<ShadingStop> forwards = sampledStops(shading, periodLength),
                             backwards(forwards.rbegin(), forwards.rend());
    // Together with the reversed order this keeps positions rising.
    for (ShadingStop& stop : backwards)
        stop.position = 1 - stop.position;

    std::vector<ShadingStop> placed;
    // The tolerance keeps rounding from starting a sliver of one more period.
    for (int period = 0; static_cast<float>(period) + ShadingTolerance < periods; period++) {
        bool mirrored = shading.repeatMode == AxialShading::Mirrored && period % 2;
        for (ShadingStop stop : mirrored ? backwards : forwards) {
            stop.position = (static_cast<float>(period) + stop.position) / periods;
            if (stop.position <= 1 + ShadingTolerance / periods) {
                placed.push_back(stop);
                continue;
            }
            // The last period is cut where the axis ends.
            ShadingStop last = placed.empty() ? stop : placed.back();
            float room = stop.position - last.position;
            // With 2.5 periods of two stops, the third runs from 0.8 to 1.2; the end at 1 lies
            // halfway, so its colour is an even mix. Stops at the same place give 0 instead of a
            // division by zero.
            float share = room > 0 ? std::min((1 - last.position) / room, 1.0f) : 0;
            placed.push_back({1, mixColours(last.colour, stop.colour, share)});
            return placed;
        }
    }
    return placed;
}

}
