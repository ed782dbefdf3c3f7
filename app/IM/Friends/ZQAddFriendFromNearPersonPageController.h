/*
 * A table page that is also the delegate of its own text field, so that it can refuse the editing
 * and open the search instead. Data must be built before the views: buildData assigns business,
 * and buildUI starts the load whose error handler writes to it.
 */
#pragma once

#include "app/IM/Friends/BookFriendCells.h"
#include "app/IM/Friends/ZQFriendManagementBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UITextField.h"

// sb://MyBook/ZQAddFriendFromNearPersonPageController: readers nearby, and the way to the search for others.
class ZQAddFriendFromNearPersonPageController : public ZQTableContentWithProxyViewController,
                                                public UITextFieldDelegate {
    Q_OBJECT
    FIELD(Ref<UITextField>, textfield)
public:
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    // The cursor is passed on as it is; an empty one starts from the first reader.
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    bool textFieldShouldBeginEditing(UITextField*) override;

    Q_SLOT void handleZQNearPeopleCellEvent(ZQNearPeopleCell* cell, const NSIndexPath& path, int event,
                                            UIView*);

protected:
    void buildUI_AddRefreshAccessory() override;

private:
    const Ref<ZQFriendManagementBusiness> nearbyBusiness = make<ZQFriendManagementBusiness>();
};
