/*
 * Declares the parts from which the creation page's header is put together: the plan's card, the
 * strip of chosen books with its cell, and the handle. They report upwards by signals or, in the
 * cell's case, by a block, and are told what to show by calls. None of them holds the PlanChoice
 * itself.
 */
#pragma once

#include "app/ReadingPlan/Custom/PlanChoice.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIPageControl.h"

// The plan as it would be with the chosen books.
class CreatePlanPlanInfoView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UILabel>, planDescLabel)
    FIELD(Ref<UILabel>, planDaysLabel)
    FIELD(Ref<UILabel>, planPriceLabel)
    FIELD(Ref<UILabel>, trainCountLabel)
    FIELD(Ref<UIImageView>, backImageView)
public:
    // Puts the user's nickname and the tag together as the plan's name, so it reads UserInfo at
    // the moment of the call.
    void setTagName(const QString& tagName);
    // Expects the whole list each time and not just what changed; an empty one hides days, price
    // and count.
    void setSelectItems(const TrainingList& items);
    void showRefusal(qsizetype books); // in place of the count, until the choice changes
    Q_SIGNAL void tapped();

private:
    Q_SLOT void cardTapped() { emit tapped(); }
};

class CreatePlanSelectedBookCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UIButton>, deleteBtn)
    FIELD(Ref<UIView>, maskView)
public:
    // Called on a tap on the delete button; may be empty. Cells are reused, so it has to be set
    // again whenever a book is set.
    Block deleted;

    // isBookInvalid shows the mask over the cover of a book that is already in another plan.
    void setModel(const Trainings& training, bool isBookInvalid);
    void layoutSubviews() override;

private:
    Q_SLOT void deleteTapped();
};

// The strip of the chosen books.
class CreatePlanSelectedView : public UIView, public UICollectionViewDataSource {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIPageControl>, pageControl)
    FIELD(Ref<UILabel>, alertLabel)
public:
    void awakeFromNib() override;
    void show(const PlanChoice& choice);
    Q_SIGNAL void bookDeleted(const Ref<Trainings>& training);

    int numberOfItemsInSection(UICollectionView*, int) override { return int(selectItems.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    // Taken over in show(). Later changes to the PlanChoice are not seen here until show() is
    // called again.
    TrainingList selectItems;
    QSet<QString> errorMediaIds;
};

// A handle that is pulled up and down. Distances count downwards.
class CreatePlanDragView : public UIView {
    Q_OBJECT
public:
    // Both the height of the handle and the edge of its square picture.
    static constexpr double side = 60;

    explicit CreatePlanDragView(double width);

    Q_SIGNAL void viewDidDraging(double sinceLastMove);
    Q_SIGNAL void viewDidEndDraging(double sinceBeginning); // never 0
    Q_SIGNAL void imageViewDidTaped();

    bool pointInside(const QPointF& point, const UIEvent* event) const override;
    void touchesBegan(const UITouches& touches, const UIEvent&) override;
    void touchesMoved(const UITouches& touches, const UIEvent&) override;
    void touchesEnded(const UITouches& touches, const UIEvent&) override;

private:
    double heightOf(const UITouches& touches) const;

    const Ref<UIImageView> imageView = make<UIImageView>(UIImage::imageNamed("ReadPlan_custom_drag"));
    // Heights in the superview, set together when a touch begins. beginY then stays for the whole
    // touch, while lastY follows each move.
    double beginY = 0;
    double lastY = 0;
};
