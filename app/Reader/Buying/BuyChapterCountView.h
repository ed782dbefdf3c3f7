#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"

// The step in which the size of a batch is chosen.
class BuyChapterCountView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UIView>, chapterCountContainerView)
    FIELD(Ref<NSLayoutConstraint>, chapterCountContainerViewHCons)
public:
    BuyChapterCountView();

    std::function<void(int chapterCount)> btnActionBlock;

    void setCurrentChapterNo(int number); // from 0
    void setChapterCountList(const QVariantList& counts);

private:
    void markChosen(const UIButton* chosen);

    QList<Ref<UIButton>> chapterBtns;
};
