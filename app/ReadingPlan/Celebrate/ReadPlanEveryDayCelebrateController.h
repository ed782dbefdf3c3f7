/*
 * Declares the page that sums up a day's reading. The fields from timeCost to trainName are its
 * input and have to be set before buildData() runs, which writes them into the views declared
 * after them.
 */
#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class ShareInfo;

// sb://ReadingPlan/ReadPlanEveryDayCelebrateController: today's task of a training is done.
class ReadPlanEveryDayCelebrateController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(quint64, timeCost) // milliseconds
    FIELD(double, readWordCount)
    FIELD(float, totalFinishRate)
    FIELD(float, todayFinishRate)
    FIELD(QString, coverPic)
    FIELD(qint64, trainId)
    FIELD(qint64, mediaId)
    FIELD(quint64, lastSynDate)
    FIELD(QString, trainName)
    FIELD(Ref<UILabel>, cheerLabel)
    FIELD(Ref<UILabel>, timeCostLabel)
    FIELD(Ref<UILabel>, wordCountLabel)
    FIELD(Ref<UILabel>, percentDayLabel)
    FIELD(Ref<UILabel>, percentAllLabel)
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UILabel>, bookNameLabel)
public:
    // Names each of the input fields as required, so a new input needs an entry here as well as a
    // FIELD.
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;

    Q_SLOT void continueBtnAction();
    Ref<ShareInfo> shareInfo() const;
};
