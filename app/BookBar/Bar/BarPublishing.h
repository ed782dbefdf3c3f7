#pragma once

#include "app/Links/BarPages.h"

class UIViewController;

// The ways from a bar's page to those that publish. Where the bar is missing they lead to creating it.
class BarPublishing : public Object {
    Q_OBJECT
public:
    enum BarError { Removed = 25043, Missing = 25045 };

    explicit BarPublishing(UIViewController& page) : page(page) {}

    QString barID;
    QString objectID;
    int errorBarInfoCode = 0; // why there is no bar

    void pageDidAppear();
    void enter(BarEntry entry); // does what the page was opened for
    void publishPost();         // offers the kinds of posts
    Q_SIGNAL void published();

private:
    bool mayPublish();
    void offerToCreateBar();
    void pushToPublishVotePostAction();
    void pushToPublishVotePost();
    void openWhenInSight(const Block& open);
    void awaitPublishing(const AsyncTask<>& writing);

    UIViewController& page;
    bool viewAppeared = false;
    Block awaitedPush;
    Subscription comingVote;
};
