/*
 * Tests the constraint layout by building small view trees, activating constraints between anchors
 * and comparing the frames after layoutIfNeeded with values worked out by hand. Root has a frame
 * of its own, from which the other positions follow. The fixture collects the constraints that the
 * solver gives up, so a test can demand that there were none or name the one that lost. Text
 * stands for content whose height depends on its width and counts how often it is measured.
 */
#include "platform/ui/UIView.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {
// A text of square letters that wraps.
class Text : public UIView {
public:
    explicit Text(int letters) : letters(letters) {}
    // The size on a single line, which is what the text would like to have; wrappedHeight answers
    // for narrower widths.
    QSizeF intrinsicContentSize() const override { return {letters * 10.0, 10}; }
    qreal wrappedHeight(qreal width) const override {
        ++measured;
        // At least one letter per line, which also keeps the division below from being by zero. 50
        // letters at width 100 make 10 per line, so five lines and a height of 50.
        const int perLine = std::max(1, int(width / 10));
        return std::ceil(double(letters) / perLine) * 10;
    }
    void setLetters(int count) {
        letters = count;
        // The layout has to be told, or it could go on using the size of the former text.
        invalidateIntrinsicContentSize();
    }
    int letters;
    mutable int measured = 0;
};

class ConstraintTest : public testing::Test {
protected:
    ConstraintTest() {
        // The handler is shared by all views and captures this fixture, so the previous one is
        // kept and put back in the destructor; otherwise a later conflict would call into a dead
        // test.
        before = NSLayoutConstraint::setConflictHandler(
            [this](const NSLayoutConstraint& givenUp) { conflicts.append(givenUp.description()); });
    }
    ~ConstraintTest() override { NSLayoutConstraint::setConflictHandler(before); }

    Ref<UIView> add(const Ref<UIView>& parent) {
        auto view = make<UIView>();
        parent->addSubview(view);
        return view;
    }

    Ref<UIView> root = make<UIView>(QRectF(0, 0, 300, 200));
    QStringList conflicts;
    NSLayoutConstraint::ConflictHandler before;
};
}

TEST_F(ConstraintTest, PlacesSiblingsAndFollowsTheRoot) {
    auto icon = add(root), title = add(root);
    // The icon is 40 by 60 and centred in 200, so it starts at 70. The title runs from 16 + 40 + 8
    // = 64 to 300 - 16 = 284. Its height is only bounded from below, and the weak wish for 0 pulls
    // it down to exactly 10 without counting as a conflict.
    NSLayoutConstraint::activate({
        icon->leftAnchor() == root->leftAnchor() + 16,
        icon->centerYAnchor() == root->centerYAnchor(),
        icon->widthAnchor() == 40,
        icon->heightAnchor() == icon->widthAnchor() * 1.5,
        title->leftAnchor() == icon->rightAnchor() + 8,
        title->rightAnchor() == root->rightAnchor() - 16,
        title->topAnchor() == icon->topAnchor(),
        title->heightAnchor() >= 10,
        (title->heightAnchor() == 0)->withPriority(200),
    });
    root->layoutIfNeeded();
    EXPECT_EQ(icon->frame(), QRectF(16, 70, 40, 60));
    EXPECT_EQ(title->frame(), QRectF(64, 70, 220, 10));

    root->setFrame({0, 0, 400, 100});
    root->layoutIfNeeded();
    EXPECT_EQ(icon->frame(), QRectF(16, 20, 40, 60));
    EXPECT_EQ(title->frame(), QRectF(64, 20, 320, 10));
    EXPECT_TRUE(conflicts.isEmpty()) << conflicts.join(", ").toStdString();
}

TEST_F(ConstraintTest, FollowsAConstantThatChangesLater) {
    auto box = add(root), inner = add(box);
    const Ref<NSLayoutConstraint> height = box->heightAnchor() == 50;
    NSLayoutConstraint::activate({height, box->topAnchor() == root->topAnchor(),
                                  box->leftAnchor() == root->leftAnchor(),
                                  box->rightAnchor() == root->rightAnchor()});
    // Insets are top, left, bottom, right: the width is 300 - 2 - 4 = 294 and the height 50 - 1 -
    // 3 = 46.
    inner->pinEdges(box.get(), makeInsets(1, 2, 3, 4));
    root->layoutIfNeeded();
    EXPECT_EQ(inner->frame(), QRectF(2, 1, 294, 46));
    height->setConstant(80);
    root->layoutIfNeeded();
    EXPECT_EQ(inner->frame(), QRectF(2, 1, 294, 76));
    // The old height is switched off before the new one is switched on; together 80 and 30 would
    // contradict each other and be reported.
    height->setActive(false);
    (box->heightAnchor() == 30)->setActive(true);
    root->layoutIfNeeded();
    EXPECT_EQ(inner->height(), 26);
    EXPECT_TRUE(conflicts.isEmpty());
}

TEST_F(ConstraintTest, GivesTheRoomToTheTextThatInsists) {
    auto first = make<Text>(20), second = make<Text>(20);
    for (const auto& text : {first, second}) {
        root->addSubview(text);
        (text->topAnchor() == root->topAnchor())->setActive(true);
    }
    NSLayoutConstraint::activate({first->leftAnchor() == root->leftAnchor(),
                                  second->leftAnchor() == first->rightAnchor(),
                                  second->rightAnchor() == root->rightAnchor()});
    // Both texts want 200 but only 300 is there. One point more resistance gives the second its
    // full width, and the first wraps its 20 letters in the remaining 100 onto two lines.
    second->setHorizontalCompression(751);
    root->layoutIfNeeded();
    EXPECT_EQ(second->width(), 200);
    EXPECT_EQ(first->frame().size(), QSizeF(100, 20)) << "the other wraps";

    first->setLetters(5);
    second->setLetters(5);
    // Now there is room to spare, 300 for twice 50. The text that hugs its content more strongly
    // keeps 50, and the other stretches to 250.
    first->setHorizontalHugging(251);
    root->layoutIfNeeded();
    EXPECT_EQ(first->width(), 50);
    EXPECT_EQ(second->width(), 250);
}

TEST_F(ConstraintTest, MeasuresARow) {
    auto text = make<Text>(50);
    auto line = add(root);
    root->addSubview(text);
    text->pinEdges(root.get(), makeInsets(10, 10, 10, 10));
    // A hairline along the bottom, as table rows have. It is tied to root's edges but must not add
    // to the measured height.
    NSLayoutConstraint::activate({line->heightAnchor() == 0.5, line->bottomAnchor() == root->bottomAnchor(),
                                  line->leftAnchor() == root->leftAnchor(),
                                  line->rightAnchor() == root->rightAnchor()});
    const auto heightAt = [this](qreal width) {
        return root->systemLayoutSizeFitting({width, 0}, layoutPriorityRequired).height();
    };
    // Less the insets, 250 holds 25 letters a line: two lines and 20 of insets make 40. At 120
    // there are ten a line, so five lines and 70.
    EXPECT_EQ(heightAt(270), 40);
    EXPECT_EQ(heightAt(120), 70);
    text->setLetters(5);
    EXPECT_EQ(heightAt(120), 30);
    // The count is taken after a first measurement at this width, so an unchanged second one must
    // be answered without asking the text again.
    const int measured = text->measured;
    EXPECT_EQ(heightAt(120), 30);
    EXPECT_EQ(text->measured, measured) << "nothing had changed";
    EXPECT_EQ(root->size(), QSizeF(300, 200)) << "measuring moves nothing";
}

TEST_F(ConstraintTest, SurvivesContradictions) {
    auto box = add(root);
    NSLayoutConstraint::activate({box->leftAnchor() == root->leftAnchor() + 10,
                                  box->topAnchor() == root->topAnchor(), box->widthAnchor() == 50,
                                  box->heightAnchor() == 50});
    // Equal in priority to the width of 50, so one must yield. The one activated later is given
    // up, and it is reported once.
    const Ref<NSLayoutConstraint> wrong = box->widthAnchor() == 80;
    wrong->setActive(true);
    root->layoutIfNeeded();
    EXPECT_EQ(box->frame(), QRectF(10, 0, 50, 50));
    ASSERT_EQ(conflicts.size(), 1);
    EXPECT_EQ(conflicts.first(), "UIView.width = 80");

    // A constraint that was given up stays active and takes effect as soon as its rival is gone,
    // without a second report.
    box->constraints().first()->setActive(false); // the width of 50
    root->layoutIfNeeded();
    EXPECT_EQ(box->width(), 80);
    EXPECT_EQ(conflicts.size(), 1);
}

TEST_F(ConstraintTest, ReachesIntoAViewWithItsOwnFrame) {
    auto panel = make<UIView>(QRectF(100, 50, 100, 100));
    root->addSubview(panel);
    auto inner = add(panel);
    // The constraint crosses two levels, yet frames are relative to the superview: 120 from root
    // is 20 inside a panel at 100, and 30 once the panel has moved to 90.
    NSLayoutConstraint::activate({inner->leftAnchor() == root->leftAnchor() + 120,
                                  inner->topAnchor() == panel->topAnchor(), inner->widthAnchor() == 10,
                                  inner->heightAnchor() == 10});
    root->layoutIfNeeded();
    EXPECT_EQ(inner->frame(), QRectF(20, 0, 10, 10));
    panel->setX(90);
    root->layoutIfNeeded();
    EXPECT_EQ(inner->frame(), QRectF(30, 0, 10, 10));
}

TEST_F(ConstraintTest, ForgetsViewsThatGo) {
    auto first = add(root), second = add(root);
    NSLayoutConstraint::activate({first->leftAnchor() == root->leftAnchor(),
                                  second->leftAnchor() == first->rightAnchor() + 5,
                                  first->widthAnchor() == 20});
    root->layoutIfNeeded();
    EXPECT_EQ(second->x(), 25);
    // Removing a view also drops the constraints that name it, including the one by which second
    // hung on it. Second is then free to be placed anew without a conflict.
    first->removeFromSuperview();
    EXPECT_TRUE(root->constraints().isEmpty());
    (second->leftAnchor() == root->leftAnchor() + 7)->setActive(true);
    root->layoutIfNeeded();
    EXPECT_EQ(second->x(), 7);
}
