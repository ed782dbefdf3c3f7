/*
 * Runs the work at once, then rests, and folds all asks made meanwhile, even by the work itself,
 * into one later run.
 */
#include "platform/core/PacedWork.h"

#include <QElapsedTimer>

void PacedWork::ask() {
    constexpr double shortestRest = 0.1, restForWork = 4;
    if (isResting) {
        isWanted = true;
        return;
    }
    isResting = true;
    isWanted = false;
    QElapsedTimer time;
    time.start();
    work();
    // Work of 0.05 seconds rests for 0.1 + 4 × 0.05 = 0.3 seconds.
    const double rest = shortestRest + restForWork * double(time.nsecsElapsed()) * 1e-9;
    mainQueueAfter(rest, owner, [this] {
        isResting = false;
        if (isWanted) ask();
    });
}
