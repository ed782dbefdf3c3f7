/*
 * Checks how labels measure and wrap text, report tapped links and keep descenders inside their
 * height, and how image views place and animate pictures. Expected sizes are worked out from
 * square Chinese characters, each as wide as the font size. Input goes through simulated taps and
 * time through a shared clock that is moved by hand, so no test waits for real time.
 */
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "tests/ui/Stage.h"

#include <QPainter>

namespace {
class Label : public Stage {};
// Counts 31 characters: at 15 points that is 465 points in a row, or four lines of at most ten
// characters when 150 points wide.
const QString shortStory = "从前有一座山，山里有一座庙，庙里有一个老和尚在给小和尚讲故事。";
}

TEST_F(Label, WantsTheRoomOfItsText) {
    auto label = make<UILabel>();
    // A label without text holds a null string, not merely an empty one.
    EXPECT_TRUE(label->text().isNull());
    label->setFont(UIFont::systemFontOfSize(15));
    label->setText("红楼梦");
    EXPECT_EQ(label->intrinsicContentSize(), QSizeF(45, 18));
    label->setText(shortStory);
    // With the initial number of lines the width changes nothing; 0 lifts the limit and 2 cuts the
    // four lines down to two.
    EXPECT_EQ(label->wrappedHeight(150), 18) << "one line stays one";
    label->setNumberOfLines(0);
    EXPECT_EQ(label->wrappedHeight(150), 4 * 18);
    label->setNumberOfLines(2);
    EXPECT_EQ(label->wrappedHeight(150), 2 * 18);
    // The intrinsic size knows no width of its own, so wrapping enters it only through this
    // property. The limit of two lines still holds.
    label->setPreferredMaxLayoutWidth(150);
    EXPECT_EQ(label->intrinsicContentSize().height(), 2 * 18);
}

TEST_F(Label, TellsOfATappedLink) {
    UILabel* label = put(make<UILabel>(), {0, 100, 300, 30});
    label->setFont(UIFont::systemFontOfSize(20));
    label->setText("见红楼梦一书");
    label->addLink("book:1", {1, 3});
    QStringList tapped;
    QObject::connect(label, &UILabel::linkTapped, label,
                     [&](const QVariant& link) { tapped.append(link.toString()); });
    // Characters are 20 points wide: x = 10 hits the first, before the link, and x = 50 the third,
    // inside it. Only the second tap may report.
    Finger::tap({10, 115});
    Finger::tap({50, 115});
    EXPECT_EQ(tapped, QStringList("book:1"));
}

TEST_F(Label, ImageViewPlacesItsImage) {
    auto view = make<UIImageView>(QRectF(0, 0, 100, 100));
    view->setImage(UIImage::draw({40, 20}, [](QPainter&) {}));
    // The image is 40 × 20. Fitting scales by the smaller factor, 100 / 40 = 2.5, to 100 × 50;
    // filling by the larger, 100 / 20 = 5, to 200 × 100, which overhangs by 50 on both sides. The
    // other modes keep the size and only move it.
    const std::pair<UIView::ContentMode, QRectF> places[] = {
        {UIView::ScaleToFill, {0, 0, 100, 100}},       {UIView::ScaleAspectFit, {0, 25, 100, 50}},
        {UIView::ScaleAspectFill, {-50, 0, 200, 100}}, {UIView::Center, {30, 40, 40, 20}},
        {UIView::BottomRight, {60, 80, 40, 20}},
    };
    for (const auto& [mode, rect] : places) {
        view->setContentMode(mode);
        EXPECT_EQ(view->imageRect(), rect) << mode;
    }
}

TEST_F(Label, ImageViewPlaysItsPictures) {
    // The clock is shared by the whole process, so it has to be handed back at the end or later
    // animations would stand still.
    AnimationClock::shared().setManual(true);
    const auto colored = [](const QColor& color) {
        return UIImage::draw({10, 10},
                             [&](QPainter& painter) { painter.fillRect(QRectF(0, 0, 10, 10), color); });
    };
    UIImageView* view = put(make<UIImageView>(), {0, 0, 10, 10});
    view->setAnimationImages({colored(Qt::red), colored(Qt::blue)});
    // One second for two pictures gives each half a second: 0.25 shows red, 0.75 blue, and 1.25 is
    // past the single round.
    view->animationDuration = 1;
    view->animationRepeatCount = 1;
    view->startAnimating();
    AnimationClock::shared().advance(0.25);
    EXPECT_EQ(view->snapshotImage().pixelColor(5, 5), QColor(Qt::red));
    AnimationClock::shared().advance(0.5);
    EXPECT_EQ(view->snapshotImage().pixelColor(5, 5), QColor(Qt::blue));
    AnimationClock::shared().advance(0.5);
    EXPECT_FALSE(view->isAnimating());
    AnimationClock::shared().setManual(false);
}

TEST_F(Label, KeepsWhatHangsBelowTheLineWhereAPointIsAPixel) {
    for (int size = 9; size <= 24; size++) {
        const auto label = make<UILabel>();
        label->setFont(UIFont::systemFontOfSize(size));
        label->setText("gpyj");
        label->sizeToFit();
        // The margin of 10 pixels above and below catches ink that leaves the label; without it
        // such ink would fall outside the image unseen.
        QImage image(int(label->width()) + 10, int(label->height()) + 20, QImage::Format_RGB32);
        image.fill(Qt::white);
        QPainter painter(&image);
        painter.translate(0, 10);
        label->drawRect(painter, label->bounds());
        // Painting must be finished before the pixels are read.
        painter.end();
        // Looks along the first pixel row below the label, which has to stay light if the tails of
        // g, p, y and j fit into its height.
        for (int x = 0; x < image.width(); x++)
            ASSERT_GT(image.pixelColor(x, 10 + int(std::ceil(label->height()))).lightness(), 200) << size;
    }
}
