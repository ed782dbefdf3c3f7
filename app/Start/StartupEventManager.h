#pragma once

#include "app/Start/BaseEventManager.h"

#include <functional>

class VipValidationObserver;

// What is shown right after the start, one thing at a time.
class StartupEventManager : public BaseEventManager {
    Q_OBJECT
public:
    enum Event { FirstRunGuide, ShelfGuide, SignIn, FriendsPrize, VipReminder };

    static StartupEventManager& sharedInstance();
    StartupEventManager();
    ~StartupEventManager() override;

    void startEventForLaunch();
    void startEventForAppActive(); // each time the user comes back
    void openSignIn();             // in its turn; the first guide and its questions wait for it

    // The shelf's guide. It calls finishCurrentEvent when it is done.
    void setShowShelfGuideBlock(const std::function<void()>& block) { showShelfGuide = block; }

protected:
    QList<BaseEventManager::Event> eventInfoList() const override { return events; }
    void handleTheEvent(int event) override;

private:
    void start(const QList<BaseEventManager::Event>& list);

    QList<BaseEventManager::Event> events;
    std::function<void()> showShelfGuide;
    Ref<VipValidationObserver> vipObserver;
};
