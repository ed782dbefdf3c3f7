/*
 * A Look holds what a page shows as lines of text and one picture, so that two versions of a page
 * can be compared. atScreen() takes what is in sight, and atPage() also scrolls through a list and
 * gathers its lines. differences() needs two further looks, of which the second only tells how
 * much the page changes by itself.
 */
#include "tests/app/Whole/Look.h"

#include "platform/ui/UIControl.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Sight.h"

#include <QRegularExpression>

namespace {
// Climbs from the text to the control around it. A scroll view ends the climb, so a text in a list
// doesn't get the state of a control that holds the whole list.
QString stateOf(const UIView* view) {
    for (; view && !qobject_cast<const UIScrollView*>(view); view = view->superview())
        if (const auto* control = qobject_cast<const UIControl*>(view))
            return QString(control->isEnabled() ? "" : " [off]") + (control->isSelected() ? " [chosen]" : "");
    return {};
}

void read(QStringList& lines) {
    for (const Sight::Spot& spot : Sight().texts()) {
        const QString line = spot.text.simplified().left(120) + stateOf(spot.view);
        // Scrolling shows many lines twice, and each is kept once. The state is part of the line,
        // so a button that is off in one look and on in another shows as a difference.
        if (!line.isEmpty() && !lines.contains(line)) lines << line;
    }
}

double reach(const UIScrollView& list) {
    return list.maximumContentOffset().y() - list.minimumContentOffset().y();
}

// "3 of 12" becomes "# of #", so lines that differ only in their numbers have one shape.
QString shapeOf(const QString& line) {
    static const QRegularExpression number("\\d+");
    return QString(line).replace(number, "#");
}

double shareOfChangedPixels(const QImage& a, const QImage& b) {
    const QImage one = a.scaled(150, 267), other = b.scaled(150, 267);
    int changed = 0;
    for (int y = 12; y < one.height(); ++y) // below the status bar
        for (int x = 0; x < one.width(); ++x) {
            const QColor p = one.pixelColor(x, y), q = other.pixelColor(x, y);
            // A pixel counts as changed when its three channels together differ by more than 60:
            // 25 in each is enough, 20 in each is not.
            changed += std::abs(p.red() - q.red()) + std::abs(p.green() - q.green()) +
                           std::abs(p.blue() - q.blue()) >
                       60;
        }
    return double(changed) / (one.width() * one.height());
}
}

Look Look::atScreen() {
    AppTest::settle();
    Look look{.picture = UIScreen::mainScreen().picture()};
    read(look.lines);
    return look;
}

Look Look::atPage() {
    constexpr int screensRead = 5; // what lies deeper comes by the same requests
    Look look = atScreen();
    const QList<UIScrollView*> lists = Sight().lists();
    // Takes the first list that can scroll by more than one point.
    const auto longest = std::ranges::find_if(lists, [](UIScrollView* each) { return reach(*each) > 1; });
    if (longest == lists.end()) return look;
    const Ref<UIScrollView> list(*longest);
    const QPointF before = list->contentOffset();
    const double top = list->minimumContentOffset().y(), height = list->height();
    // Steps of 0.6 heights overlap, so a row cut off at the edge is whole in the next step. With a
    // height of 1000 and a reach of 10000 it reads at 0, 600 and so on up to 4800, the last below
    // the bound of 5000.
    for (double y = 0; y < std::min(reach(*list), screensRead * height); y += 0.6 * height) {
        list->setContentOffset({before.x(), top + y}, false);
        read(look.lines);
    }
    // Puts the list back where it was, so that whoever goes on with the page finds it unmoved.
    list->setContentOffset(before, false);
    AppTest::settle();
    return look;
}

QStringList Look::differences(const Look& anew, const Look& again) const {
    QSet<QString> random;
    // What differs between `anew` and `again` changes by itself, and its shape is then ignored
    // everywhere. If one has "阅读 12" and the other "阅读 15", a "阅读 7" in this look is no
    // difference.
    for (const auto& [one, other] : {std::pair(anew.lines, again.lines), std::pair(again.lines, anew.lines)})
        for (const QString& line : one)
            if (!other.contains(line)) random << shapeOf(line);
    QStringList differences;
    for (const QString& line : lines)
        if (!anew.lines.contains(line) && !random.contains(shapeOf(line))) differences << "- " + line;
    for (const QString& line : anew.lines)
        if (!lines.contains(line) && !random.contains(shapeOf(line))) differences << "+ " + line;
    const double changed = shareOfChangedPixels(picture, anew.picture),
                 usual = shareOfChangedPixels(anew.picture, again.picture);
    // The picture may change by three hundredths more than it does by itself. With a usual 0.01, a
    // change of 0.035 passes and one of 0.05 is told as "5.0% of the picture".
    if (changed > usual + 0.03) differences << QString("%1% of the picture").arg(100 * changed, 0, 'f', 1);
    return differences;
}
