#pragma once

#include "app/ZQ50API/Friends/BookFriends.h"

class DBBookFriendModel;
using BookFriends = QList<Ref<DBBookFriendModel>>;

// A book friend as the phone remembers one: a row of the current user's table in the message database.
class DBBookFriendModel : public Object {
    Q_OBJECT
    FIELD(QString, nickName)
    FIELD(QString, gender)
    FIELD(QString, custImg)
    FIELD(QString, createDateLong)
    FIELD(QString, introduct)
    FIELD(QString, pubCustId)
    FIELD(QString, imAccount)
    FIELD(QString, relationShip)
    FIELD(QString, channelOwner)
public:
    // Of a ZQBookFriendModel, or of anything else with these fields.
    static Ref<DBBookFriendModel> recordOf(const Object& reader);
    static BookFriends all(); // newest first
    static void inOneGo(const std::function<void()>& changes);

    // The newest change that the table knows of; empty until it has had everybody. The rows can't tell:
    // following somebody writes one.
    static QString syncedUntil();
    static void setSyncedUntil(const QString& createDateLong);
    static void replaceAll(const BookFriends& friends); // with everybody, newest first

    void save() const;
    void remove() const;

private:
    QString keyWithoutAccount() const;
};
