/*
 * Steps through the list that a subclass supplies, one event at a time. handle() starts an event,
 * and its finishCurrentEvent() leads back to continueRun(), which takes late activated events
 * first and then the next one in the list.
 */
#include "app/Start/BaseEventManager.h"

#include "platform/core/Log.h"

void BaseEventManager::startFirstEvent() {
    onlyOne = false;
    running = true;
    current = -1;
    continueRun();
}

void BaseEventManager::startTheEvent(int event) {
    if (running) return;
    onlyOne = true;
    running = true;
    handle(event);
}

void BaseEventManager::activeTheEvent(int event) {
    if (!running)
        startTheEvent(event);
    else if (!activated.contains(event))
        activated << event;
}

void BaseEventManager::finishCurrentEvent() {
    if (!handling) return;
    handling = false;
    if (onlyOne)
        running = false;
    else
        continueRun();
}

void BaseEventManager::continueRun() {
    // Before the first event, all that waits from an earlier run is late.
    for (const int event : std::as_const(activated)) {
        // An activated event further down the list waits for its place; one that was passed, or
        // isn't listed, runs now.
        if (current >= 0 && isStillAhead(event)) continue;
        activated.removeOne(event);
        return handle(event);
    }
    const QList<Event> events = eventInfoList();
    while (++current < events.size()) {
        const Event& event = events[current];
        if (!event.shouldActive || activated.removeOne(event.eventIndex)) return handle(event.eventIndex);
    }
    running = false;
    LogInfo("Start Event Has Finished");
}

bool BaseEventManager::isStillAhead(int event) const {
    const QList<Event> events = eventInfoList();
    // The list is asked for anew, so the start is kept within its present length.
    return std::any_of(events.begin() + std::min<qsizetype>(current + 1, events.size()), events.end(),
                       [&](const Event& other) { return other.eventIndex == event; });
}

void BaseEventManager::handle(int event) {
    // Set before the call, because an event may finish inside it.
    handling = true;
    handleTheEvent(event);
}

#include "moc_BaseEventManager.cpp"
