namespace GlassTide.Server;

/// <summary>Marks a static method that takes a request's keys and gives the reply's: the handler of "family/operation".</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class OperationAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Marks a static method that takes what a local operation was asked and adds to its reply: <see cref="EndPoints.Amend"/>.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
sealed class AmendsAttribute(string operation) : Attribute
{
    public string Operation { get; } = operation;
}

/// <summary>Why a request is refused. What the player reads for each number stands in texts/dialogs_errors.xml.</summary>
enum Status
{
    SessionLost = 2001,
    AboveMaximum = 2203,
    NoSuchPlayer = 3001,
    NoSuchBattle = 4010,
    CannotPay = 4028,
    NoSuchPresent = 4035,
    TooManyItems = 4039,
    NoRoomForCards = 4041,
    NothingToSell = 4043,
    NothingToCompose = 4044,
    CannotBeSold = 4045,
    CannotGrow = 4046,
    MaterialInUse = 4047,
    SoldCardInUse = 4048,
    NoSuchTalk = 4052,
    NoSuchTrainer = 4068,
    CannotExtend = 4070,
    ForbiddenWord = 4072,
    NoSuchEvent = 4080,
    PresentDoesNotFit = 4084,
    NotAllowed = 4094,
    BadRequest = 4095,
    EmptyText = 4100,
    NoSuchSheet = 4102,
    CardLocked = 4115,
    NoSuchOffer = 4118,
    NoSuchCapsule = 4160,
    TourIsOver = 4515,
    TooManyFriends = 6002,
    Oneself = 6003,
    NoSuchFriend = 6004,
    AlreadyFriends = 6005,
    NoSuchFriendRequest = 6008,
    NotSaved = EndPoints.NotSaved,
    NoSuchCode = 9502,
    CodeUsed = 9504,
    NoSuchOperation = 9599,
}

/// <summary>Ends a handler with a status other than 0. Thrown inside a change of the account, it leaves all files as they were.</summary>
sealed class Refusal(Status status, string why) : Exception(why)
{
    public Status Status { get; } = status;

    public static void If(bool condition, Status status, string why)
    {
        if (condition)
            throw new Refusal(status, why);
    }
}
