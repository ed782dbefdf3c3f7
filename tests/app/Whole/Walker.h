#pragma once

#include "tests/app/support/AppTest.h"
#include "tests/app/support/Sight.h"

#include <QPointer>

#include <random>

// A person without a plan, who taps, types, scrolls and goes back, and prefers what is new to them. Every so
// many steps they return to a tab; the pages that they have left must then be gone.
class Walker {
public:
    explicit Walker(unsigned seed) : dice(seed) {}

    void walk(int steps);
    const QSet<QString>& pagesSeen() const { return seen; }

private:
    int below(int limit) { return std::uniform_int_distribution(0, limit - 1)(dice); }
    QPointF anyPoint() { return {double(5 + below(365)), double(25 + below(637))}; }

    void step();
    QString notePages(const Sight& sight); // answers the class of the frontmost
    bool tapSomething(const Sight& sight, const QString& page);
    void typeSomething();
    void goBack(const Sight& sight);
    void expectNoHUDStays();
    void returnToATab();
    void expectLeftPagesGone();

    std::mt19937 dice;
    QHash<QString, int> taps; // by page and text
    QSet<QString> seen;
    QSet<QString> reported{"ZQNoteMenuViewController"}; // that one is shared, and stays
    QList<QPointer<UIViewController>> pages, tabPages;
};
