#pragma once

#include "platform/core/Object.h"

// Runs numbered events one after the other: the next one starts when the running one says that it is done.
class BaseEventManager : public Object {
    Q_OBJECT
public:
    struct Event {
        int eventIndex = 0;
        bool shouldActive = false; // runs only after it was activated
    };

    void startFirstEvent();         // a run over the whole list
    void startTheEvent(int event);  // this one alone; nothing happens while a run is under way
    void activeTheEvent(int event); // at once, or when the run comes to it; when it has passed it, next
    void finishCurrentEvent();      // called by the event that runs

    bool isHandlingTheEvent() const { return handling; }
    bool isHandlingEventList() const { return running; }
    bool justHandleOneEvent() const { return onlyOne; }
    int currentEventIndex() const { return current; }

protected:
    virtual QList<Event> eventInfoList() const = 0;
    virtual void handleTheEvent(int event) = 0;

private:
    void continueRun();
    bool isStillAhead(int event) const;
    void handle(int event);

    bool handling = false;
    bool running = false;
    bool onlyOne = false;
    int current = -1;     // the place in the list
    QList<int> activated; // and not run yet
};
