/*
 * Keeps the identifier under which a table files the view for reuse, a content view that also
 * takes the subviews from a layout file, and a label made on demand.
 */
#pragma once

#include "platform/ui/UILabel.h"

// A reusable view above or below a section of a table.
class UITableViewHeaderFooterView : public UIView {
    Q_OBJECT
    Q_PROPERTY(QString reuseIdentifier READ reuseIdentifier WRITE setReuseIdentifier)
public:
    // Leaves the identifier empty, as the table does for the titled views it makes itself.
    UITableViewHeaderFooterView() : UITableViewHeaderFooterView(QString()) {}
    explicit UITableViewHeaderFooterView(const QString& reuseIdentifier);

    const QString& reuseIdentifier() const { return identifier; }
    void setReuseIdentifier(const QString& reuseIdentifier) { identifier = reuseIdentifier; }
    virtual void prepareForReuse() {}

    UIView* contentView() const { return content.get(); }
    UIView* layoutFileContainer() override { return contentView(); }
    UILabel* textLabel(); // made when first asked for

    void layoutSubviews() override;

private:
    QString identifier;
    Ref<UIView> content;
    Ref<UILabel> text;
};
