/*
 * Declares the base of both tabs and its two subclasses, which differ in the request they send, in
 * their cell events and in how they reach the square. The base calls the private overrides through
 * its virtual methods, so paging, prompts and the total are written once.
 */
#pragma once

#include "app/BookBar/Mine/MyBarCells.h"
#include "app/BookBar/Sharing/ZQMyBarBusiness.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

class CreateBarBriefController;

// One of the two tabs of the user's bars.
class MyBarsController : public ZQTableContentWithProxyViewController, public MyReadingListDelegate {
    Q_OBJECT

public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    QString totalCountName() override { return "吧累计"; }
    // The connection made in buildData calls totalCountChanged whenever this business reports a
    // changed model.
    QString totalCountNumber() override { return totalText(myBarBusiness->totalCount()); }

protected:
    // Gets an index counted from 0; loadData tests the answer's barList for emptiness on page 0.
    virtual ZQMyBarBusiness::Task loadDataAtBegin(int pageIndex) = 0;
    virtual void openSquare();
    static void openBar(const MyBarModel& bar);

    // Each tab makes its own, so neither the loaded pages nor the total are shared between them.
    const Ref<ZQMyBarBusiness> myBarBusiness = make<ZQMyBarBusiness>();
};

// sb://MyBook/ZQMyInstallBarController: those that the user has created, whose briefs can be changed.
class ZQMyInstallBarController : public MyBarsController {
    Q_OBJECT

public:
    Q_SLOT void handleZQMyInstallBarCellEvent(ZQMyInstallBarCell* cell, const NSIndexPath&, int event,
                                              UIView*);

private:
    ZQMyBarBusiness::Task loadDataAtBegin(int pageIndex) override {
        return myBarBusiness->loadMyInstalledBarAtPageIndex(pageIndex);
    }
    void editBrief(const Ref<MyBarModel>& bar);
    // Changes bar at once and undoes that on an error.
    void saveBrief(MyBarModel& bar, CreateBarBriefController& editor);
};

// sb://MyBook/ZQMyJoinedBarController
class ZQMyJoinedBarController : public MyBarsController {
    Q_OBJECT

public:
    Q_SLOT void handleZQMyJoinedBarCellEvent(ZQMyJoinedBarCell* cell, const NSIndexPath&, int event, UIView*);

private:
    ZQMyBarBusiness::Task loadDataAtBegin(int pageIndex) override {
        return myBarBusiness->loadMyJoinedBarAtPageIndex(pageIndex);
    }
    void openSquare() override;
};
