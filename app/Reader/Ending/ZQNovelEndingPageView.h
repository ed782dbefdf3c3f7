#pragma once

#include "app/Reader/Ending/ZQEndingPageView.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"

// After the newest chapter of a serial. One that is bought chapter by chapter can be followed from here.
class ZQNovelEndingPageView : public ZQEndingPageView {
    Q_OBJECT
public:
    ZQNovelEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book);

    Ref<ZQCheckBox> checkBox; // null for a serial that is held whole

    void updateFollowState(); // from the book
    Q_SIGNAL void followChanged(bool isFollowed);

    void setIsNightMode(bool isNightMode) override;

private:
    void addCheckBox();
    void getBookSubscription();
    void checkBoxValueChanged();
    void setIsFollow(bool isFollowed);
};
