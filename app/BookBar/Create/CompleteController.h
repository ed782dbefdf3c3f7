#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// The end of creating a bar: it announces the bar, leads into it and shares it. Back leaves the whole flow.
class CompleteController : public ZQViewController {
    Q_OBJECT
    FIELD(QString, getedBarId)
    FIELD(QString, barName)
    FIELD(QString, barBriefIntro)
    FIELD(QString, selectedImageURL)
    FIELD(QString, bookID)
    FIELD(Ref<UILabel>, congratulationsLabel)
public:
    QString congratulations() const;
    void announceBar() const;

    void buildUI() override;
    void viewDidAppear(bool animated) override;
    bool navigationControllerShouldPop(UINavigationController* navigation) override;

    Q_SLOT void goToBar();
    Q_SLOT void invitationFriends(UIButton* sender); // whose tag is the channel
};
