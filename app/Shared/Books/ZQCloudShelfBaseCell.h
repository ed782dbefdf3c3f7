#pragma once

#include "platform/ui/UICollectionViewCell.h"

class ZQCloudShelfBaseCell : public UICollectionViewCell {
    Q_OBJECT
public:
    static inline const QString placeholderCover = "bookcover-168x240";

    bool isEditing() const { return editing; }
    virtual void setEditing(bool isEditing) { editing = isEditing; }
    // The check mark, which is the page's matter and not the collection's selection.
    bool isChecked() const { return checked; }
    virtual void setIsSelected(bool isSelected) { checked = isSelected; }

    void prepareForReuse() override;

private:
    bool editing = false;
    bool checked = false;
};
