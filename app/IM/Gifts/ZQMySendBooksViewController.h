#pragma once

#include "app/IM/Gifts/ZQSentOrReceivedBooksViewController.h"
#include "platform/ui/components/TitleSegmentedControl.h"

// sb://SendBook/ZQMySendBooksViewController: the books that the user was given, and beside them those given.
class ZQMySendBooksViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, headHeight)
    FIELD(Ref<UIImageView>, headImgView)
    FIELD(Ref<UILabel>, msgLabel)
    FIELD(Ref<UILabel>, countLabel)
    FIELD(Ref<TitleSegmentedControl>, segmentControl)
    FIELD(Ref<UIScrollView>, contentScrollView)
public:
    void buildUI() override;
    void layoutUI() override;

    Q_SLOT void segmentSelectedChanged();

private:
    void addList(int segment);
    void updateLabels();

    Ref<ZQSentOrReceivedBooksViewController> lists[2]; // by segment; made when they are first wanted
};
