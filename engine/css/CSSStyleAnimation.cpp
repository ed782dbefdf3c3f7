// What a style looks like at a point of time of its animation.
#include "engine/css/CSSStyle.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

using Function = CSSTransformFunction;

// Offsets and progress run from 0 to 1, so this is a thousandth of the whole animation. The same
// margin decides when a curve point counts as reached.
constexpr float timeTolerance = 0.001f;

// How far a progress has come from one keyframe to the next.
class Blend {
public:
    // Progress is measured on the scale of the whole animation, as the offsets are. With frames at
    // 0.25 and 0.75, a progress of 0.5 gives a part of 0.5. The part isn't clamped, so an easing
    // that overshoots carries the values past the frames.
    Blend(float progress, const CSSKeyframe& from, const CSSKeyframe& to) {
        const float span = to.offset - from.offset;
        if (span > timeTolerance || span < -timeTolerance) part = (progress - from.offset) / span;
    }
    float operator()(float from, float to) const { return from == to ? from : from + (to - from) * part; }
    // The result takes the first length's unit and the two values are blended as plain numbers, so
    // both lengths need the same unit.
    CSSLength operator()(CSSLength from, CSSLength to) const {
        return {from.unit, (*this)(from.value, to.value)};
    }

private:
    float part = 0; // frames at the same place: the first one's values hold
};

// Starts from a copy so that the kind is kept. Both functions must be of one kind, which
// getTransformAt checks before it calls.
Function blendFunctions(const Blend& blend, const Function& from, const Function& to) {
    Function result = from;
    result.translateX = blend(from.translateX, to.translateX);
    result.translateY = blend(from.translateY, to.translateY);
    result.scaleX = blend(from.scaleX, to.scaleX);
    result.scaleY = blend(from.scaleY, to.scaleY);
    result.rotate = blend(from.rotate, to.rotate);
    result.skewX = blend(from.skewX, to.skewX);
    result.skewY = blend(from.skewY, to.skewY);
    for (size_t i = 0; i < result.matrix.size(); ++i)
        result.matrix[i] = blend(from.matrix[i], to.matrix[i]);
    return result;
}

float radians(float degrees) { return degrees / 180 * std::numbers::pi_v<float>; }

// Both angles are in degrees. Mind the order: the skew comes first here, while setFromParts gets
// the rotation first.
TransformMatrix skewed(float skew, float rotation) {
    TransformMatrix matrix;
    matrix.setFromParts(1, radians(rotation), radians(skew), 1, 0, 0);
    return matrix;
}

}

// Walks along the curve in hundredths and returns the y of the first point whose x has come within
// the tolerance of the wanted one. There is no interpolation between two points, so the result
// moves in small steps.
float solveCubicBezierX(const CubicBezier& curve, float x) {
    for (int step = 0; step <= 100; ++step) {
        const Point point = curve.pointAt(float(step) * 0.01f);
        if (point.x > x - timeTolerance) return point.y;
    }
    // Reached only when no sampled point comes close to x, as when x lies beyond the curve's end.
    return curve.pointAt(x).y;
}

// Gives -1 when there is nothing to play, 0 until the delay is over, and then a share of the
// duration that repeats without end. With a duration of 1000, a delay of 200 and direction 1, time
// 1700 has 1500 elapsed in a period of 2000; that is folded back to 500 and gives 0.5.
float CSSStyle::getAnimationProgress(int32_t time) const {
    if (time < 0 || animationDuration <= 0) return -1;
    if (time <= animationDelay) return 0;
    // Direction 1 runs there and back, so its period is twice as long. The sum is done in 64 bits
    // because doubling a long duration could overflow 32.
    const int64_t period = int64_t(animationDuration) * (animationDirection == 1 ? 2 : 1);
    int64_t elapsed = (int64_t(time) - animationDelay) % period;
    // The way back. Without direction 1 the remainder stays below the duration and this does
    // nothing.
    if (elapsed > animationDuration) elapsed = period - elapsed;
    return float(elapsed) / float(animationDuration);
}

float CSSStyle::easeProgress(float progress) const {
    const auto ease = [progress](float x1, float y1, float x2, float y2) {
        return solveCubicBezierX({{0, 0}, {x1, y1}, {x2, y2}, {1, 1}}, progress);
    };
    const auto& points = animationTiming.bezierPoints;
    switch (animationTiming.code) {
    case TimingFunction::Ease:
        return ease(0.25f, 0.1f, 0.25f, 1);
    case TimingFunction::EaseIn:
        return ease(0.42f, 0, 1, 1);
    case TimingFunction::EaseOut:
        return ease(0, 0, 0.58f, 1);
    case TimingFunction::EaseInOut:
        return ease(0.42f, 0, 0.58f, 1);
    case TimingFunction::CubicBezier:
        return ease(points[0], points[1], points[2], points[3]);
    default:
        return progress;
    }
}

// Finds the two frames around a time and the eased progress between them. When it returns false
// the three results may be unset, so callers must check it first. The frames have to be sorted by
// offset.
bool CSSStyle::findKeyframes(int32_t time, float& progress, const CSSKeyframe*& from,
                             const CSSKeyframe*& to) const {
    if (!keyframes || keyframes->empty()) return false;
    const float now = getAnimationProgress(time);
    if (now < -timeTolerance || now - 1 > timeTolerance) return false;

    const CSSKeyframes& frames = *keyframes;
    // These hold if the time lies before the first frame. Both being the same frame, Blend then
    // uses that frame's values whatever the progress is.
    from = to = &frames.front();
    for (size_t i = 0; i < frames.size(); ++i) {
        const bool isLast = i + 1 == frames.size();
        // A time exactly on a frame belongs to the pair that ends there: with frames at 0, 0.5 and
        // 1, a time of 0.5 picks the first two.
        if (now < frames[i].offset || (!isLast && frames[i + 1].offset < now)) continue;
        from = &frames[i];
        to = isLast ? from : from + 1;
        float span = to->offset - from->offset;
        // The last frame has no successor, so its stretch reaches to the end of the animation. If
        // it stands at the end itself, the next line takes 1 to avoid dividing by zero.
        if (span <= timeTolerance) span = 1 - from->offset;
        if (span <= timeTolerance) span = 1;
        // The easing runs anew between each two frames. The result is put back on the scale of the
        // whole animation, because Blend subtracts the offset and divides by the span again.
        // Between 0.5 and 1, a time of 0.75 gives 0.5 * easeProgress(0.5) + 0.5.
        progress = span * easeProgress((now - from->offset) / span) + from->offset;
        return true;
    }
    progress = easeProgress(now);
    return true;
}

// A frame that doesn't declare the property stands for the given colour, so a single declaring
// frame is enough to fade from or to it.
int32_t CSSStyle::getAnimatedColor(int32_t time, int32_t color, CSSPropertyId id) const {
    float progress;
    const CSSKeyframe *from, *to;
    if (time < 0 || !isAnimated() || !findKeyframes(time, progress, from, to)) return color;
    const auto* fromColor = from->declarations.get<int32_t>(id);
    const auto* toColor = to->declarations.get<int32_t>(id);
    if (!fromColor && !toColor) return color;

    const Blend blend(progress, *from, *to);
    int32_t result = 0;
    // Each channel is blended by itself; the top byte of the result stays 0.
    for (int shift : {16, 8, 0}) {
        const auto part = [shift](int32_t c) { return float(c >> shift & 0xFF); };
        const float value = blend(part(fromColor ? *fromColor : color), part(toColor ? *toColor : color));
        // An overshooting easing can leave the range of a byte, and without the clamp it would
        // spill into the neighbouring channel. Halfway from 0x000000 to 0xFF0000 red is 127.5, cut
        // to 0x7F.
        result |= int32_t(std::clamp(value, 0.0f, 255.0f)) << shift;
    }
    return result;
}

// On false dx and dy are left as they were, which findTransform relies on. On true they are set,
// to 0 if neither frame declares a side.
bool CSSStyle::getAnimatedOffset(int32_t time, float& dx, float& dy) const {
    float progress;
    const CSSKeyframe *from, *to;
    if (time < 0 || !isAnimated() || !findKeyframes(time, progress, from, to)) return false;

    const auto offset = [this](const CSSKeyframe& frame, CSSPropertyId id) {
        const auto* length = frame.declarations.get<CSSLength>(id);
        return length ? resolveLength(*length, 0) : 0;
    };
    const auto x = [&](const CSSKeyframe& frame) {
        // A distance from the right pushes to the left: left 10 and right 4 move by 6.
        return offset(frame, CSSPropertyId::Left) - offset(frame, CSSPropertyId::Right);
    };
    const auto y = [&](const CSSKeyframe& frame) {
        return offset(frame, CSSPropertyId::Top) - offset(frame, CSSPropertyId::Bottom);
    };
    const Blend blend(progress, *from, *to);
    dx = blend(x(*from), x(*to));
    dy = blend(y(*from), y(*to));
    return true;
}

// The reference points into the frame or this style, so it holds only as long as they do.
const std::vector<CSSTransformFunction>& CSSStyle::transformIn(const CSSKeyframe& frame) const {
    const auto* declaredList = frame.declarations.get<std::vector<Function>>(CSSPropertyId::Transform);
    return declaredList ? *declaredList : transform;
}

void CSSStyle::getTransformAt(TransformAt& result, int32_t time) const {
    result = {transform, transformOrigin};
    // What slides in stands where its movement ends.
    const bool endsElsewhere =
        isAnimated() && animationIterationCount >= 0 && keyframes && !keyframes->empty();
    if (time < 0 && endsElsewhere && !transform.empty()) result.functions = transformIn(keyframes->back());
    float progress;
    const CSSKeyframe *from, *to;
    if (time < 0 || !findKeyframes(time, progress, from, to)) return;
    constexpr auto id = CSSPropertyId::Transform;
    // Without a transform in either frame the style's own stays, and so does its origin, even if a
    // frame declares another one.
    if (!from->declarations.contains(id) && !to->declarations.contains(id)) return;

    const auto& first = transformIn(*from);
    const auto& second = transformIn(*to);
    const Blend blend(progress, *from, *to);
    // The longer list is the base, and its surplus functions apply in full from the start. With
    // rotate against rotate and scale, the rotation is blended and the scale is taken as it is.
    result.functions = first.size() >= second.size() ? first : second;
    for (size_t i = 0; i < std::min(first.size(), second.size()); ++i)
        result.functions[i] =
            first[i].kind == second[i].kind ? blendFunctions(blend, first[i], second[i]) : first[i];

    // The origin isn't blended; it changes when the next pair of frames begins.
    if (const auto* origin = from->declarations.get<CSSTransformOrigin>(CSSPropertyId::TransformOrigin))
        result.origin = *origin;
}

// Joins the functions one after another onto the matrix passed in and tells whether there were
// any. On false the matrix is unchanged.
bool CSSStyle::applyTransform(const TransformAt& list, TransformMatrix& matrix, const Rect& box) const {
    bool applied = false;
    for (const Function& function : list.functions) {
        TransformMatrix step;
        switch (function.kind) {
        case Function::Matrix: {
            const auto& m = function.matrix;
            step = {m[0], m[1], m[2], m[3], m[4], m[5]};
            break;
        }
        case Function::Translate:
        case Function::TranslateX:
        case Function::TranslateY:
            // The side that a function doesn't name is 0.
            step.tx = resolveLength(function.translateX, std::abs(box.width()));
            step.ty = resolveLength(function.translateY, std::abs(box.height()));
            break;
        case Function::Scale:
        case Function::ScaleX:
        case Function::ScaleY:
            // Both factors are used for the one-sided kinds too, so the side that isn't named must
            // hold 1.
            step.a = function.scaleX;
            step.d = function.scaleY;
            break;
        case Function::Rotate: {
            const float angle = radians(function.rotate);
            step = {std::cos(angle), std::sin(angle), -std::sin(angle), std::cos(angle), 0, 0};
            break;
        }
        case Function::Skew:
            step = skewed(function.skewX + function.skewY, function.skewY);
            break;
        case Function::SkewX:
            step = skewed(function.skewX, 0);
            break;
        case Function::SkewY:
            step = skewed(function.skewY, function.skewY);
            break;
        default:
            // Skips the joining and the flag below, so a list of unknown kinds alone counts as no
            // transform.
            continue;
        }
        TransformMatrix::concat(step, matrix, matrix);
        applied = true;
    }
    return applied;
}

bool CSSStyle::getAnimatedMatrix(TransformMatrix& matrix, const Rect& box, int32_t time) const {
    TransformAt now;
    getTransformAt(now, time);
    return applyTransform(now, matrix, box);
}

// The keyframes' offset goes into the matrix first, then the functions are joined onto it. Nothing
// is returned only if neither applies.
std::optional<TransformMatrix> CSSStyle::findTransform(const Rect& box, int32_t time) const {
    TransformMatrix matrix;
    const bool isMoved = getAnimatedOffset(time, matrix.tx, matrix.ty);
    if (!getAnimatedMatrix(matrix, box, time)) return isMoved ? std::optional(matrix) : std::nullopt;
    TransformAt now;
    getTransformAt(now, time);
    const float x = box.left + resolveLength(now.origin.x, std::abs(box.width()));
    const float y = box.top + resolveLength(now.origin.y, std::abs(box.height()));
    // Moves the origin to 0, transforms, and moves it back, so that turning and scaling leave that
    // point in place. For a box starting at 100 with an origin resolved to 100, x is 200.
    TransformMatrix::concat({1, 0, 0, 1, -x, -y}, matrix, matrix);
    TransformMatrix::concat(matrix, {1, 0, 0, 1, x, y}, matrix);
    return matrix;
}

}
