namespace GlassTide.Server;

/// <summary>Marks a static method that takes a request's keys and gives the reply's: the handler of "family/operation".</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class OperationAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Why a request is refused. What the player reads for each number stands in texts/dialogs_errors.xml.</summary>
enum Status
{
    SessionLost = 2001,
    NoSuchPlayer = 3001,
    ForbiddenWord = 4072,
    BadRequest = 4095,
    EmptyText = 4100,
    NotSaved = EndPoints.NotSaved,
    NoSuchOperation = 9599,
}

/// <summary>Ends a handler with a status other than 0. Thrown inside a change of the save, it leaves the save as it was.</summary>
sealed class Refusal(Status status, string why) : Exception(why)
{
    public Status Status { get; } = status;
}
