/*
 * Builds animated styles from keyframe text and asks them for colours, offsets, transforms and
 * progress at chosen moments. The helper parses a sheet with one animation and applies a style
 * naming it, so a test goes from CSS text to a value. Times are milliseconds, and -1 stands for a
 * page that isn't animating. Linear timing keeps the expected numbers plain: half the duration is
 * half the change.
 */
#include "engine/css/CSSStyle.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The sheet ends with this call, so whatever the style keeps of the keyframes has to outlive it.
CSSStyle animate(const std::string& style, const std::string& keyframes) {
    CSSStyleSheet sheet;
    sheet.parseText("@keyframes move {" + keyframes + "}", "");
    CSSStyle animated;
    animated.applyDeclarations(CSSStyleSheet::parseInlineStyle(".{animation-name: move;" + style + "}", ""),
                               &sheet);
    return animated;
}

constexpr const char* linear = "animation-duration: 1s; animation-timing-function: linear;";

}

TEST(CSSStyleAnimation, TellsItsProgress) {
    CSSStyle style;
    EXPECT_EQ(style.getAnimationProgress(5), -1);
    style.animationDuration = 1000;
    // The delay comes off first: 1300 - 200 is 1100, which wraps at 1000 to 100, or 0.1. Counted
    // backwards, 1500 gives 1 - 0.3.
    style.animationDelay = 200;
    EXPECT_EQ(style.getAnimationProgress(-1), -1);
    EXPECT_EQ(style.getAnimationProgress(200), 0);
    EXPECT_EQ(style.getAnimationProgress(700), 0.5f);
    EXPECT_EQ(style.getAnimationProgress(1300), 0.1f);
    style.animationDirection = 1;
    EXPECT_EQ(style.getAnimationProgress(1500), 0.7f);
}

TEST(CSSStyleAnimation, BlendsColors) {
    const CSSStyle style = animate(linear, "from {color: red} to {color: blue}");
    // Half of 255 is cut to 0x7F, not rounded up.
    EXPECT_EQ(style.getTextColor(0, false, 500), int32_t(0xFF7F007F));
    EXPECT_EQ(style.getTextColor(0x123456, false, -1), int32_t(0xFF123456));
    EXPECT_EQ(style.getBorderColor(SideTop, 0, false, 500), int32_t(0xFF000000));
}

TEST(CSSStyleAnimation, MovesBetweenItsKeyframes) {
    // 750 lies midway between the last two frames. The last has no top, so that runs from 4 to 0.
    const CSSStyle style = animate(linear, "0% {left: 0} 50% {left: 10px; top: 4px} 100% {left: 20px}");
    float dx = 0, dy = 0;
    ASSERT_TRUE(style.getAnimatedOffset(750, dx, dy));
    EXPECT_FLOAT_EQ(dx, 15);
    EXPECT_FLOAT_EQ(dy, 2);
    EXPECT_FALSE(style.getAnimatedOffset(-1, dx, dy));
}

TEST(CSSStyleAnimation, StandsStillBetweenKeyframesAtOnePlace) {
    // No time passes between these frames, so there is no span to divide by, and the first one's
    // values hold.
    const CSSStyle style = animate(linear, "50% {color: red; left: 1px} 50% {color: blue; left: 2px}");
    float dx = 0, dy = 0;
    ASSERT_TRUE(style.getAnimatedOffset(500, dx, dy));
    EXPECT_EQ(dx, 1);
    EXPECT_EQ(style.getTextColor(0, false, 500), int32_t(0xFFFF0000));
}

TEST(CSSStyleAnimation, BlendsTransforms) {
    // The first frame lacks a transform, so the style's own stands in. Functions pair by position,
    // and rotate stays as it is against translateX.
    const CSSStyle style = animate(std::string(linear) + "transform: scale(1) rotate(10deg)",
                                   "from {left: 0} to {transform: scale(3) translateX(5px)}");
    TransformAt now;
    style.getTransformAt(now, 500);
    ASSERT_EQ(now.functions.size(), 2u);
    EXPECT_EQ(now.functions[0].scaleX, 2);
    EXPECT_EQ(now.functions[1].rotate, 10);
}

TEST(CSSStyleAnimation, RestsWhereItsMovementEnds) {
    const struct {
        std::string style;
        float expected;
    } cases[] = {{"transform: translateX(9px)", 0},
                 {"transform: translateX(9px); animation-iteration-count: infinite", 9},
                 {"", -1}};
    for (const auto& [text, expected] : cases) {
        const CSSStyle style =
            animate(linear + text, "from {transform: scale(2)} to {transform: translateX(0px)}");
        TransformAt rest;
        style.getTransformAt(rest, -1);
        EXPECT_EQ(rest.functions.empty() ? -1 : rest.functions[0].translateX.value, expected) << text;
    }
}

TEST(CSSStyleAnimation, AppliesTransformsInTheirOrder) {
    CSSStyle style;
    style.applyDeclarations(
        CSSStyleSheet::parseInlineStyle(".{transform: translate(50%,10px) scale(2)}", ""));
    TransformMatrix matrix;
    ASSERT_TRUE(style.getAnimatedMatrix(matrix, {0, 0, 100, 100}, -1));
    // Scaling comes first: 1 becomes 2, then moves by 50 and 10. The other order would give 102
    // and 22.
    Point point{1, 1};
    matrix.mapPoint(point);
    EXPECT_EQ(point, (Point{52, 12}));
    EXPECT_FALSE(CSSStyle().getAnimatedMatrix(matrix, {0, 0, 100, 100}, -1));
}

TEST(CSSStyleAnimation, EasesAlongItsCurve) {
    CSSStyle style;
    EXPECT_NEAR(style.easeProgress(0.5f), 0.8f, 0.02f);
    EXPECT_NEAR(style.easeProgress(1), 1, 0.01f);
    style.animationTiming.code = TimingFunction::Linear;
    EXPECT_EQ(style.easeProgress(0.3f), 0.3f);
}
