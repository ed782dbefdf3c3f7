#pragma once

// For a tap that needs an account: a guest is sent to the login page.
//     if (!isSignedInOrLogIn()) return;
bool isSignedInOrLogIn();
