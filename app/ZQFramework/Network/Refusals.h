#pragma once

// The codes of refusals that several places know.
namespace Refusal {
enum Code {
    LoginExpired = 10003,
    NotAllowed = 10012, // to this user, or any more
    TooFewBells = 10013,
    Gone = 10015,
    PriceChanged = 10020, // since it was shown
    PostDeleted = 25027,
    PostBlocked = 25028,
    IllegalWords = 25038, // in a post, a vote or an activity
};
}
