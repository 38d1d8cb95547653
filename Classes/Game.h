#pragma once

// Has every package fill in its rows of App/Enrolment.h. Whoever runs the game (the window, the
// driver, the host's library) calls it once, then launches through App/AppDelegate.h.
void enrolGame();
