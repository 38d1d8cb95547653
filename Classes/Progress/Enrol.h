#pragma once

// Fills this package's rows of App/Enrolment.h.
void enrolProgress();
