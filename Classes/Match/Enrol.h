#pragma once

// Fills this package's rows of Level/LevelEnrolment.h.
void enrolMatch();
