/*
 * Declares the form of the user's tab that keeps three pages below one collapsing header. The
 * slots answer taps, and the protected overrides let UserCenterPage pass login state and profile
 * to the views. Built pages are held in pages, the visible one also in current, and header follows
 * the list of the current one.
 */
#pragma once

#include "app/UserCenter/Earlier/CollapsingHeader.h"
#include "app/UserCenter/Tab/UserCenterPage.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// sb://UserCenter/UserCenterController: the other form of the user's tab. The shelf, the user's main page
// and a menu take turns below a header that collapses.
class UserCenterController : public UserCenterPage {
    Q_OBJECT
    FIELD(Ref<UIView>, contentView)
    FIELD(Ref<NSLayoutConstraint>, contentBottom)
    FIELD(Ref<NSLayoutConstraint>, userInfoViewTopLayoutConstraint)
    FIELD(Ref<UIImageView>, userHeadImageView)
    FIELD(Ref<UIImageView>, VImageView)
    FIELD(Ref<UIImageView>, prizeLogo)
    FIELD(Ref<UIView>, userInfoView) // a guest's, with the login button
    FIELD(Ref<UIView>, bellBackground)
    FIELD(Ref<UILabel>, goldBellNumLabel)
    FIELD(Ref<UILabel>, sliverBellNumLabel)
    FIELD(Ref<UILabel>, levelLabel)
    FIELD(QList<Ref<UIButton>>, pageButtons)
    FIELD(Ref<NSLayoutConstraint>, indicatorLayoutConstraint)
public:
    // Shows the shelf with the header out of sight. It uses pageButtons and header, so buildUI has
    // to have run.
    void gotoBookShelf();

    Q_SLOT void pageButtonClicked(UIButton* button);
    Q_SLOT void pushToPersonalInfo() { PrizeMark::openPersonalInfo(); }
    Q_SLOT void loginOrRegistBtnClicked();
    Q_SLOT void myGoldenBellBtnClicked();
    Q_SLOT void mySilverBellBtnClicked();
    Q_SLOT void myLevelBtnClicked();
    Q_SLOT void myWalletBtnClicked();
    Q_SLOT void myBookFriendBtnClicked();

    void buildData() override;
    void buildUI() override;

protected:
    void refreshPersonalInfoAfterLoginStatusChanged() override;
    void showProfile(const OwnProfile& profile) override;
    void showAvatar(const UIImage& image) override { userHeadImageView->setImage(image); }
    void showPrizeMark(bool isShown) override { prizeLogo->setHidden(!isShown); }

private:
    // The values index both pages and pageButtons, so the buttons have to come in this order.
    // PageCount only gives the size of the array.
    enum PageIndex { Shelf, MainPage, Manager, PageCount };
    struct Page {
        Ref<UIViewController> controller;
        // Does not own the list, which lives with the controller's view, and turns null if that
        // goes away.
        QPointer<UIScrollView> scrollView;
    };

    void configurationBarButtonItems();
    // Makes the page and embeds it in contentView, but leaves it to showPage to store it.
    Page makePage(int index);
    // For the page already on screen it only sets the button marks and the indicator again.
    void showPage(int index);

    // An entry is empty until its page is first shown.
    std::array<Page, PageCount> pages;
    // A copy of the entry in pages that shares its controller; empty until the first showPage.
    Page current;
    // Null until buildUI, which makes it just before the first page.
    Ref<CollapsingHeader> header;
};
