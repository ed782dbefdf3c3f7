#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class UITableView;

// A row of a table. Its content lies in the content view, which leaves room for the separator and for what
// stands at the right edge. The ready-made styles bring labels and an image.
class UITableViewCell : public UIView {
    Q_OBJECT
    Q_PROPERTY(QString reuseIdentifier READ reuseIdentifier WRITE setReuseIdentifier)
    Q_PROPERTY(Style style READ style WRITE setStyle)
    Q_PROPERTY(SelectionStyle selectionStyle MEMBER selectionStyle)
    Q_PROPERTY(AccessoryType accessoryType READ accessoryType WRITE setAccessoryType)
    Q_PROPERTY(bool selected READ isSelected WRITE setSelected)
    Q_PROPERTY(bool highlighted READ isHighlighted WRITE setHighlighted)
    Q_PROPERTY(bool editing READ isEditing WRITE setEditing)
public:
    enum Style {
        Default, // an image and a title
        Value1,  // the detail at the right edge
        Value2,  // a small title, then the detail
        Subtitle // the detail below the title
    };
    Q_ENUM(Style)
    enum SelectionStyle { SelectionNone, SelectionGray };
    Q_ENUM(SelectionStyle)
    enum AccessoryType { AccessoryNone, DisclosureIndicator, Checkmark };
    Q_ENUM(AccessoryType)

    UITableViewCell() : UITableViewCell(Default) {}
    explicit UITableViewCell(Style style, const QString& reuseIdentifier = {});
    ~UITableViewCell() override;

    const QString& reuseIdentifier() const { return identifier; }
    void setReuseIdentifier(const QString& reuseIdentifier) { identifier = reuseIdentifier; }
    virtual void prepareForReuse() {} // the cell is about to show another row
    UITableView* tableView() const;   // that shows the cell

    UIView* contentView() const { return content.get(); }
    UIView* layoutFileContainer() override { return contentView(); }
    Style style() const { return style_; }
    void setStyle(Style style);
    // Made when first asked for.
    UILabel* textLabel();
    UILabel* detailTextLabel(); // null in the default style
    UIImageView* imageView();
    // Moves them to the right, by the width for each level.
    int indentationLevel() const { return indentation; }
    void setIndentationLevel(int level);
    double indentationWidth = 10;

    SelectionStyle selectionStyle = SelectionGray;
    bool isSelected() const { return selected; }
    void setSelected(bool isSelected) { setSelected(isSelected, false); }
    virtual void setSelected(bool selected, bool animated);
    bool isHighlighted() const { return highlighted; }
    void setHighlighted(bool isHighlighted) { setHighlighted(isHighlighted, false); }
    virtual void setHighlighted(bool highlighted, bool animated);
    bool isEditing() const { return editing; }
    void setEditing(bool isEditing) { setEditing(isEditing, false); }
    virtual void setEditing(bool isEditing, bool /*animated*/) { editing = isEditing; }

    // Behind the content: always, and while the row is pressed or selected.
    UIView* backgroundView() const { return background.get(); }
    void setBackgroundView(const Ref<UIView>& view);
    UIView* selectedBackgroundView() const { return selectedBackground.get(); }
    void setSelectedBackgroundView(const Ref<UIView>& view);

    AccessoryType accessoryType() const { return accessoryType_; }
    void setAccessoryType(AccessoryType type);
    UIView* accessoryView() const { return accessory.get(); }
    void setAccessoryView(const Ref<UIView>& view); // in its own size

    // The height that the content asks for at a width, by its constraints or its style; without a separator.
    virtual double fittingHeight(double width);
    void layoutSubviews() override;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

private:
    friend class UITableView;
    struct Separator {
        QColor color; // invalid: none
        double left = 0;
        double right = 0;
        double thickness = 0;
        bool operator==(const Separator&) const = default;
    };

    void setSeparator(const Separator& newSeparator);
    double accessoryWidth() const;
    double accessoryMargin() const;
    void layoutStyle();
    void showSelection(bool animated);
    void replaceBackground(Ref<UIView>& member, const Ref<UIView>& view, int index);

    QString identifier;
    Style style_;
    Ref<UIView> content;
    Ref<UILabel> text;
    Ref<UILabel> detail;
    Ref<UIImageView> image;
    Ref<UIView> background;
    Ref<UIView> selectedBackground;
    Ref<UIView> accessory;
    AccessoryType accessoryType_ = AccessoryNone;
    Ref<CALayer> line;
    Separator separator;
    int indentation = 0;
    bool selected = false;
    bool highlighted = false;
    bool editing = false;
};
