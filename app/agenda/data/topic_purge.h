#pragma once

// Deleting the votes that the open meeting has of an agenda's topics. Both ask all that must be asked.

class AgnSetDocument;
class TWindow;

void PurgeAgendaData(TWindow& parent, AgnSetDocument& agenda);
void PurgeTopicData(TWindow& parent, AgnSetDocument& agenda, int topicId);
