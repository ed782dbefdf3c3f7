#pragma once

#include <functional>

class ZQBaseReaderViewController;

// Following the open book's new chapters, for every kind of reader. `show` hears what the server has said.
namespace SerialFollowing {
using Show = std::function<void(bool isFollowed)>;

void getBookSubscription(ZQBaseReaderViewController& reader, const Show& show);
void followBtnClicked(ZQBaseReaderViewController& reader, const Show& show);
// Asks whether a serial that is only being tried should stay, and then leaves. False when there is no
// question.
bool offerShelf(ZQBaseReaderViewController& reader, const std::function<void()>& leave);
}
