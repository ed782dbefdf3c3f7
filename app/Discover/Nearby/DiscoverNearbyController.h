/*
 * Declares the cell for one reader nearby and the controller of their list. The controller loads
 * through a DiscoverNearbyBusiness of its own, whose rows give the cells their models.
 */
#pragma once

#include "app/Discover/Nearby/DiscoverNearbyBusiness.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// Its model is a DiscoverNearbyListItemModel, as DiscoverNearbyBusiness has prepared it.
class DiscoverNearbyListItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headView)
    FIELD(Ref<UILabel>, name)
    FIELD(Ref<UIImageView>, sex)
    FIELD(Ref<UILabel>, distance)
    FIELD(Ref<UIView>, signBkView)
    FIELD(Ref<UILabel>, signInfo)
public:
    // Expects gender to be an image name and distance a finished text, not the raw values of the
    // answer.
    void setModel(const QVariant& model) override;
};

// sb://Discover/DiscoverNearbyController: the readers nearby, twenty at a time.
class DiscoverNearbyController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void showPromptViewForPromptType(int code) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void alertClearLocation();

private:
    // Every load must pass through here, or paging and the button no longer fit the rows.
    void follow(const AsyncTask<>& load);
    void withdraw();

    // Kept here because the navigation item loses the button while some prompts are shown.
    Ref<UIBarButtonItem> withdrawal; // none for a guest
    const Ref<DiscoverNearbyBusiness> nearby = make<DiscoverNearbyBusiness>();
};
