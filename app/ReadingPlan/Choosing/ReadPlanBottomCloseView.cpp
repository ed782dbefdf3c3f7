/*
 * Draws a stack of coloured cards, each a little narrower and higher than the one in front of it.
 * A new count asks for a layout at once, and layoutSubviews() builds all cards anew when the size
 * or the count has changed.
 */
#include "app/ReadingPlan/Choosing/ReadPlanBottomCloseView.h"

#include "platform/core/Classes.h"
#include "platform/ui/CAShapeLayer.h"

REGISTER_CLASS(ReadPlanBottomCloseView)

namespace {
constexpr double cardOverhang = 20;

QColor colorOfCard(int index) {
    static const QList<QColor> colors{
        {54, 67, 82}, {177, 108, 94}, {79, 101, 143}, {106, 120, 91}, {54, 44, 44}};
    // An index beyond the list gives the first colour, so a sixth card looks like the first.
    return colors.value(index, colors.first());
}

Ref<CALayer> roundTopMask(const QRectF& bounds) {
    const double radius = std::min(bounds.width(), bounds.height()) / 2;
    QPainterPath outline;
    // The rectangle starts one radius below the top and squares the lower corners of the rounded
    // one. The two overlap, and the winding rule counts the overlap as inside, where the default
    // rule would leave a hole.
    outline.setFillRule(Qt::WindingFill);
    outline.addRoundedRect(bounds, radius, radius);
    outline.addRect(bounds.adjusted(0, radius, 0, 0));
    const auto mask = make<CAShapeLayer>();
    mask->setFrame(bounds);
    mask->setPath(outline.simplified());
    return mask;
}
}

void ReadPlanBottomCloseView::setCount(int count) {
    if (count == count_) return;
    count_ = count;
    setNeedsLayout();
    layoutIfNeeded();
}

void ReadPlanBottomCloseView::layoutSubviews() {
    UIView::layoutSubviews();
    // The comparison relies on the cards being the only subviews. Without it every layout would
    // throw them away and build them again.
    if (builtSize == size() && subviews().size() == count_) return;
    builtSize = size();
    while (!subviews().isEmpty())
        subviews().last()->removeFromSuperview();
    for (int i = 0; i < count_; ++i) {
        // With a height of 64 and three cards a step is (64 - 4) / 3 = 20, so the cards are 40, 60
        // and 80 high and begin at 44, 24 and 4. All of them end at 84. The division is inside the
        // loop, so a count of 0 doesn't reach it.
        const double cardHeight = (i + 1) * ((height() - 4) / count_) + cardOverhang;
        const auto card =
            make<UIView>(QRectF(2 * i, height() + cardOverhang - cardHeight, width() - 4 * i, cardHeight));
        // Later cards are taller and would cover the earlier ones, so the level falls with the
        // index.
        card->layer()->setZPosition(1000 - i);
        card->setBackgroundColor(colorOfCard(i));
        card->layer()->setMask(roundTopMask(card->bounds()));
        card->setUserInteractionEnabled(false);
        addSubview(card);
    }
}

#include "moc_ReadPlanBottomCloseView.cpp"
