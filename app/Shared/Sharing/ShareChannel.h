#pragma once

// Where a share goes. The numbers are the tags of the pop-up's buttons.
enum class ShareChannel { WeChat, Moments, Weibo, QQ, QZone, BookFriend, BookBar };
