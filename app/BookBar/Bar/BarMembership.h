#pragma once

#include "app/BookBar/Bar/JoinBarBusiness.h"
#include "app/BookBar/Bar/JoinButton.h"
#include "app/BookBar/Square/BarListBusiness.h"

class UIViewController;

// What the user is to the bar of a page: joining, quitting, and applying to be its master.
class BarMembership : public Object {
    Q_OBJECT
public:
    BarMembership(UIViewController& page, const Ref<JoinButton>& joinButton);

    void setBar(const Ref<BarDetailInfoModel>& bar, const QString& bookID); // which it changes in place
    void check(const QString& barID) { checkBusiness->isBarMemberWithBarId(barID); }
    bool isBarManager() const;

    void joinOrQuitBookBar();
    void applyForBarManager();
    Q_SIGNAL void applied();

    // To publish is to join: who had quit is announced as a member again.
    void joinBarSuccessNotification();

private:
    void setIsBarMember(bool isMember);
    AsyncTask<> joinBarRequestWithActionType(BarMemberAction action);
    void offerToJoinFirst();
    void openApplication();

    UIViewController& page;
    const Ref<JoinButton> joinButton;
    const Ref<JoinBarBusiness> joinBusiness = make<JoinBarBusiness>();
    const Ref<BarListBusiness> checkBusiness = make<BarListBusiness>();
    Ref<BarDetailInfoModel> bar;
    QString bookID;
    bool isBarMember = false;
    bool hasQuit = false;
};
