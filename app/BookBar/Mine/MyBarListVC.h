#pragma once

#include "app/BookBar/Mine/MyBarListBusiness.h"
#include "app/BookBar/Mine/TopSearchBarView.h"
#include "app/BookBar/Square/SquareCell_list.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// code://MyBarListVC: the choice of the bar in which a reading activity is to be published.
class MyBarListVC : public ZQTableContentWithProxyViewController,
                    public Routable,
                    public TopSearchBarViewDelegate {
    Q_OBJECT
    FIELD(Ref<PlanDetail>, readingPlanModel) // is handed on
    FIELD(Ref<TopSearchBarView>, searchView)
    FIELD(Ref<UILabel>, barTitlLabel)

public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant& cursor) override;
    void searchButtonPress(const QString& text) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int event, UIView*);

private:
    void loadSearchData(const QString& name);

    const Ref<MyBarListBusiness> myBarListBusiness = make<MyBarListBusiness>();
    QString searchedName; // empty: the list has all bars
};
