#pragma once

#include "app/IM/Friends/BookFriendView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// A reader, for tables that their page fills itself.
class ZQBookFriendTableViewCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<BookFriendView>, friendView)
public:
    // Its button calls the block.
    static Ref<ZQBookFriendTableViewCell> cellIn(UITableView& table, const QString& identifier,
                                                 const Object* reader, const Block& btnClicked);

    Block btnClickedBlock;

    void setCellWithModel(const Object* reader); // also the row of a bound table that holds one
    void awakeFromNib() override;
};

// A RecommendBookFriendModel in a bound table.
class ZQNearPeopleCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<BookFriendView>, friendView)
public:
    enum Event { RelationTapped = 0 };

    void setModel(const QVariant& model) override;
    void awakeFromNib() override;
};

// A contact of the phone.
class ZQSearchAddCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, phoneLabel)
public:
    void show(const QString& name, const QString& phoneNumber, const QString& typed);
};
