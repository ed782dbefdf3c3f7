/*
 * Declares a row of the font list and the delegate that is told of taps on its button. The row
 * only displays its font; what a tap does is up to the delegate.
 */
#pragma once

#include "app/Reader/Fonts/ZQReaderFont.h"
#include "platform/core/Weak.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableViewCell.h"

class ZQFontListCell;

class ZQFontListCellDelegate {
public:
    virtual ~ZQFontListCellDelegate() = default;
    virtual void rightButtonClickedInCell(ZQFontListCell* cell) = 0;
};

// Shows a font, and follows its download and its mark.
class ZQFontListCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, stateButton)
    FIELD(Ref<UILabel>, fontNameLabel)
    FIELD(Ref<UILabel>, fontSizeLabel)
    FIELD(Ref<UILabel>, messageLabel)
public:
    const Ref<ZQReaderFont>& font() const { return font_; }
    // Null disconnects the row but leaves its texts, which prepareForReuse clears.
    void setFont(const Ref<ZQReaderFont>& font);
    void setDelegate(const Weak<ZQFontListCellDelegate>& newDelegate) { delegate = newDelegate; }

    void prepareForReuse() override;

private:
    Q_SLOT void stateButtonClicked();
    // Both updates read font_ unchecked, so they need one set.
    void updateFontState();
    void updateFontDownloadProgress();

    Ref<ZQReaderFont> font_;
    Weak<ZQFontListCellDelegate> delegate;
};
