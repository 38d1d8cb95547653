#pragma once

void enrolItems(); // the maker of the plain piece
