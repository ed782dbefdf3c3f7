/*
 * Checks that an image which LayerRenderer keeps up to date through many changes looks like the
 * same layers drawn in one go. A renderer is made for a root layer and gets the same QImage at
 * each update; drawnAfresh() paints the whole tree into a new image, and differences() counts the
 * pixels that do not match. Three tests compare this way: random changes to a tree, a view that
 * moves, and shrunken dots. The last one counts exact colours along a row and a column instead.
 */
#include "platform/ui/CAShapeLayer.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/drawing/LayerRenderer.h"

#include <QPainter>

#include <gtest/gtest.h>

#include <map>
#include <random>

namespace {
constexpr double scale = 2;

// Paints text and an oval of its own, so the tests also cover content that comes from drawRect and
// not just background colours.
class PaintedPage : public UIView {
public:
    using UIView::UIView;
    void drawRect(QPainter& painter, const QRectF&) override {
        painter.drawText(bounds(), Qt::AlignCenter | Qt::TextWordWrap, "Chapter one");
        painter.drawEllipse(bounds().adjusted(4, 4, -4, -4));
    }
};

// The new image is not cleared before painting, so the root needs an opaque background over its
// whole bounds. The callers give it a white one.
QImage drawnAfresh(const CALayer& root) {
    QImage image((root.bounds().size() * scale).toSize(), QImage::Format_RGB32);
    QPainter painter(&image);
    painter.scale(scale, scale);
    LayerRenderer::draw(painter, root);
    return image;
}

// Pixels that differ by more than the rounding of blended colours.
int differences(const QImage& a, const QImage& b) {
    // One channel that is more than 12 off is enough: 200 against 212 passes as equal, 200 against
    // 213 does not.
    const auto differ = [](QRgb left, QRgb right) {
        return std::abs(qRed(left) - qRed(right)) > 12 || std::abs(qGreen(left) - qGreen(right)) > 12 ||
               std::abs(qBlue(left) - qBlue(right)) > 12;
    };
    // The size of a sets the loops, so b must be at least as large. Rows are read as QRgb, which
    // needs 32 bits a pixel in both images.
    int count = 0;
    for (int y = 0; y < a.height(); ++y) {
        const auto* left = reinterpret_cast<const QRgb*>(a.constScanLine(y));
        const auto* right = reinterpret_cast<const QRgb*>(b.constScanLine(y));
        for (int x = 0; x < a.width(); ++x)
            count += left[x] != right[x] && differ(left[x], right[x]);
    }
    return count;
}
}

// Whatever changes, the frame that is mended piece by piece must look like one drawn from nothing.
TEST(Frame, ShowsEveryChange) {
    // The fixed seed gives the same tree and the same steps at each run with one standard library,
    // so the step named in a failure can be reached again.
    std::mt19937 random(3);
    const auto pick = [&random](int low, int high) {
        return std::uniform_int_distribution<int>(low, high)(random);
    };
    // pick(0, 2) is 0 in one case of three. A third of the colours are therefore half transparent
    // and let what lies beneath show through.
    const auto color = [&] {
        return QColor(pick(0, 255), pick(0, 255), pick(0, 255), pick(0, 2) ? 255 : 120);
    };

    const auto root = make<CALayer>();
    root->setFrame({0, 0, 200, 300});
    root->setBackgroundColor(Qt::white);
    QList<Ref<UIView>> views;
    for (int index = 0; index < 24; ++index) {
        // Frames may start 20 points outside the root or reach beyond it: x 120 with width 120
        // ends at 240, on a root 200 wide.
        const QRectF frame(pick(-20, 120), pick(-20, 200), pick(10, 120), pick(10, 120));
        Ref<UIView> view = index % 3 ? make<UIView>(frame) : Ref<UIView>(make<PaintedPage>(frame));
        // Views 0, 4, 8 and so on get an invalid colour, which means no background.
        view->setBackgroundColor(index % 4 ? color() : QColor());
        views.append(view);
        // The first five hang directly on the root. Each later view goes into a random earlier
        // one, so its parent exists already and the tree can have no loop.
        if (index < 5)
            root->addSublayer(view->layer());
        else
            views[pick(0, index - 1)]->addSubview(view);
    }

    LayerRenderer renderer(*root, scale);
    QImage frame;
    for (int step = 0; step < 250; ++step) {
        UIView& view = *views[pick(0, views.size() - 1)];
        const int action = pick(0, 13);
        switch (action) {
        case 0:
        case 1:
            view.setCenter(view.center() + QPointF(pick(-20, 20), pick(-20, 20)));
            break;
        case 2:
            // Shifts the origin of the bounds, which moves the content while the view itself stays
            // where it is.
            view.setBounds({QPointF(pick(-10, 10), pick(-10, 10)), view.size()});
            break;
        case 3:
            view.setSize({double(pick(5, 120)), double(pick(5, 120))});
            break;
        case 4:
            view.setBackgroundColor(color());
            break;
        case 5:
            // Runs from 0 to 2.25, so values above 1 are tried as well.
            view.setAlpha(pick(0, 9) / 4.0);
            break;
        case 6:
            // Hides in one case of ten and shows in the other nine, or the tree would soon be
            // mostly hidden and the test would see little.
            view.setHidden(pick(0, 9) == 0);
            break;
        case 7:
            view.setClipsToBounds(!view.clipsToBounds());
            break;
        case 8:
            view.layer()->setCornerRadius(pick(0, 20));
            break;
        case 9:
            view.layer()->setShadowOpacity(pick(0, 2) / 2.0);
            break;
        case 10:
            view.setTransform(pick(0, 1) ? QTransform() : QTransform().rotate(pick(0, 359)));
            break;
        case 11:
            view.layer()->setZPosition(pick(-1, 1));
            break;
        case 12: {
            const Ref<UIView> moved = &view;
            UIView* target = views[pick(0, views.size() - 1)].get();
            // The five views on the root have no superview and stay there. The others may not go
            // into their own descendants, which would close a loop and cut them off from the root.
            if (!view.superview() || target->isDescendantOf(&view)) break;
            view.removeFromSuperview();
            // Half the time a frame is drawn while the view is out of the tree. Otherwise a single
            // update has to deal with both the old place and the new one.
            if (pick(0, 1)) renderer.update(frame);
            target->addSubview(moved);
            break;
        }
        case 13:
            // Asks for a repaint although nothing has changed, so the picture must stay as it is.
            view.setNeedsDisplayInRect({0, 0, 10, 10});
            break;
        }
        renderer.update(frame);
        // Fewer than 100 of the 400 x 600 pixels may be off. It asserts after each step, so a
        // failure names the very action that brought it about.
        ASSERT_LT(differences(frame, drawnAfresh(*root)), 100) << "step " << step << ", action " << action;
    }
}

// What moves is shown from a picture, also once it rests.
TEST(Frame, MovedLettersAreAsBoldAsOthers) {
    const auto root = make<CALayer>();
    root->setFrame({0, 0, 200, 100});
    root->setBackgroundColor(Qt::white);
    const auto page = make<PaintedPage>(QRectF(0, 10, 120, 60));
    root->addSublayer(page->layer());
    LayerRenderer renderer(*root, scale);
    QImage frame;
    // Five moves of 10 points with an update after each, so the renderer meets the page as
    // something in motion. It comes to rest at x = 50.
    for (int step = 0; step < 5; ++step) {
        page->setCenter(page->center() + QPointF(10, 0));
        renderer.update(frame);
    }
    EXPECT_EQ(differences(frame, drawnAfresh(*root)), 0);
}

// A pulsing dot shrinks by its size, by its transform, or both, and keeps its radius.
TEST(Frame, AShrunkenCircleCoversNothingAroundIt) {
    for (const double factor : {1.0, 0.1}) {
        const auto root = make<CALayer>();
        root->setFrame({0, 0, 100, 100});
        root->setBackgroundColor(Qt::white);
        // With factor 1 the dot is 4 wide by its own size; with 0.1 it is 40 wide and scaled down
        // to 4. Both look alike on the screen.
        const auto dot = make<UIView>(QRectF(0, 0, factor == 1 ? 4 : 40, factor == 1 ? 4 : 40));
        dot->setCenter({50, 50});
        dot->setBackgroundColor(Qt::red);
        // For the dot of 4 points this is ten times half its width, so the radius has to be
        // limited to draw a circle.
        dot->setCornerRadius(20);
        dot->setTransform(QTransform::fromScale(factor, factor));
        const auto neighbour = make<UIView>(QRectF(45, 45, 10, 10));
        neighbour->setBackgroundColor(Qt::blue);
        root->addSublayer(neighbour->layer());
        root->addSublayer(dot->layer());
        LayerRenderer renderer(*root, scale);
        QImage frame;
        renderer.update(frame);
        // The neighbour spans 45 to 55 and the dot 48 to 52. Were the dot taken to cover more than
        // it does, blue would be left around it after this update.
        neighbour->setHidden(true);
        renderer.update(frame);
        EXPECT_EQ(differences(frame, drawnAfresh(*root)), 0) << factor;
    }
}

// Most desktop displays have one pixel a point, and half of all views lie between two of them.
TEST(Frame, BoxesAndPicturesBetweenPixelsHaveSharpEdges) {
    const auto root = make<CALayer>();
    root->setFrame({0, 0, 100, 40});
    root->setBackgroundColor(Qt::white);
    // At one pixel a point this box covers 10.5 to 40.5, so its edges fall in the middle of pixels
    // unless they are moved to whole ones.
    const auto box = make<UIView>(QRectF(10.5, 4.5, 30, 30));
    box->setBackgroundColor(Qt::yellow);
    box->setCornerRadius(6);
    box->setBorderWidth(1);
    box->setBorderColor(Qt::red);
    const auto picture = make<UIImageView>(
        UIImage::draw({30, 30}, [](QPainter& painter) { painter.fillRect(0, 0, 30, 30, Qt::blue); }));
    picture->setFrame({50.5, 4.5, 30, 30});
    root->addSublayer(box->layer());
    root->addSublayer(picture->layer());

    QImage frame;
    LayerRenderer(*root, 1).update(frame);
    // Row 20 crosses box and picture below the round corners; column 65 meets the picture alone.
    std::map<QRgb, int> across, down;
    for (int x = 0; x < 100; ++x)
        ++across[frame.pixel(x, 20)];
    for (int y = 0; y < 40; ++y)
        ++down[frame.pixel(65, y)];
    const auto count = [](Qt::GlobalColor color, int pixels) {
        return std::pair(QColor(color).rgb(), pixels);
    };
    // The box gives 28 yellow and 2 red, the picture 30 blue, and 40 of 100 stay white. One
    // blended edge pixel would add a colour to the map and make it unequal.
    EXPECT_EQ(across, (std::map{count(Qt::white, 40), count(Qt::red, 2), count(Qt::yellow, 28),
                                count(Qt::blue, 30)}));
    EXPECT_EQ(down, (std::map{count(Qt::white, 10), count(Qt::blue, 30)}));
}
